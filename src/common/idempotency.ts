/**
 * Keeps a write from being applied twice.
 *
 * An action is all that one tap sends. When it fails halfway, the next tap resumes it: a write that succeeded is not sent
 * again, and one without an answer is sent under its former idempotency key, by which a server can recognise it.
 */
import { randomText } from '@/runtime/random'
import { layers, showAgain, stack, topPage } from '@/runtime/stack'
import { leadToSignIn } from './leadToSignIn'
import { noteWrite } from './writes'

/** The addresses below which a server has announced that it honours idempotency keys. */
const announced = new Set<string>()

/** Reads the announcement, such as `X-Request-Key-Paths: /api, /market`, from the headers of any response. */
export function noteKeySupport(url: string, headers: Headers) {
  for (const path of headers.get('x-request-key-paths')?.match(/\/[^\s,]+/g) ?? [])
    announced.add(`${new URL(url).origin}${path}/`)
}

export const supportsKeys = (url: string) => [...announced].some(base => `${url}/`.startsWith(base))

interface Write {
  path: string
  /** Two writes to one path are the same write when their fingerprints are equal. */
  fingerprint: string
  key: string
  /** Its failure doesn't make the action fail. */
  isFollowUp?: boolean
  /** Absent while it is in flight. After `lost`, the server may or may not have applied it. */
  outcome?: 'done' | 'refused' | 'lost'
  /** The server's answer, once it is done. */
  answer?: unknown
}

interface Attempt {
  /** How many pages were open when its user began it. */
  height: number
  /** The writes of earlier attempts at this action. */
  earlier: Write[]
  writes: Write[]
  /** It has done more than take the answers of earlier attempts. */
  hasSent?: boolean
  /** Its user had gone back before the server answered: what the page below shows was read too early. */
  isOvertaken?: boolean
  isSessionExpired?: boolean
}

/** A write belongs to the attempt that began last. */
const running: Attempt[] = []

/** Runs the attempts at the action of one button. On another page or sheet, the same button starts a new action. */
export function useAction() {
  let earlier: Write[] = []
  let lastPlace: unknown

  return async function run(work: () => Promise<unknown>) {
    const place = layers.at(-1) ?? topPage()
    const attempt: Attempt = {
      height: stack.length,
      earlier: place === lastPlace ? earlier : [],
      writes: [],
    }
    lastPlace = place
    running.push(attempt)
    try {
      await work()
    } finally {
      running.splice(running.indexOf(attempt), 1)
      earlier = isComplete(attempt) ? [] : toResume(attempt)
    }
    if (attempt.isOvertaken) showAgain()
    // The page keeps what was typed until its user is back.
    if (attempt.isSessionExpired && !isComplete(attempt)) leadToSignIn(800)
  }
}

/** Writes that are still in flight were not awaited, so the action doesn't depend on them. */
function isComplete({ writes, hasSent }: Attempt) {
  const awaited = writes.filter(({ outcome, isFollowUp }) => outcome && !isFollowUp)
  return hasSent && awaited.length > 0 && awaited.every(({ outcome }) => outcome === 'done')
}

/** The writes that the server may have applied. Newer ones replace older ones to the same path. */
function toResume({ earlier, writes }: Attempt) {
  const applied = writes.filter(({ outcome }) => outcome !== 'refused')
  const isOtherAction = applied.length > 0 && !writes.some(write => earlier.includes(write))
  if (isOtherAction) return applied
  return [...earlier.filter(old => !applied.some(({ path }) => path === old.path)), ...applied]
}

/** Adds a write to the running attempt. One that an earlier attempt has sent comes back with its key and its answer. */
export function trackWrite(write: Pick<Write, 'path' | 'fingerprint' | 'isFollowUp'>): Write {
  const attempt: Attempt = running.at(-1) ?? { height: 0, earlier: [], writes: [] }
  const tracked: Write = attempt.earlier.find(
    old => old.path === write.path && old.fingerprint === write.fingerprint && !attempt.writes.includes(old),
  ) ?? { ...write, key: randomText() }
  attempt.writes.push(tracked)
  attempt.hasSent ||= tracked.outcome !== 'done'
  return tracked
}

/** Answers what must be called when the write has ended, whatever came of it. */
export function beginWrite(isFollowUp?: boolean) {
  const attempt = running.at(-1)
  return () => {
    noteWrite()
    // Many leave before it is even sent: it waits for an upload, or for a look at the latest record.
    if (attempt && !isFollowUp) attempt.isOvertaken ||= stack.length < attempt.height
  }
}

/** Leads to the sign-in page when the running attempt ends unfinished. */
export function noteSessionExpiry() {
  const attempt = running.at(-1)
  if (attempt) attempt.isSessionExpired = true
}
