import { randomText } from '@/runtime/random'
import { layers, topPage } from '@/runtime/stack'
import { leadToSignIn } from './leadToSignIn'

/** `unknown`: no usable answer has come, so that it may be done. */
type Outcome = 'done' | 'refused' | 'unknown'

/** Something that was sent to change what a server holds. */
interface Sent {
  path: string
  /** What was asked for there. */
  wish: string
  /** Known to the server: what comes again under it is done once, and answered alike. */
  key: string
  /** Absent while it is on its way. */
  outcome?: Outcome
}

/** What one tap has set off, from its first request to its last. */
interface Run {
  /** Of the runs before, as long as not all of it was done. */
  known: Sent[]
  sent: Sent[]
  isExpired: boolean
}

/** The latest last. What is sent meanwhile belongs to that one. */
const running: Run[] = []

/** Where the user is: on a page, or in what lies over it. */
const currentPlace = () => layers.at(-1) ?? topPage()

/**
 * What users can ask for by one button. When not all of it was answered or allowed, the next tap goes on with it: what is
 * sent as before has its former key. Something else takes its place, and so does the same at another place or after all was done.
 */
export function useDeed() {
  let known: Sent[] = []
  let place: unknown

  return async function carryOut(work: () => Promise<unknown>) {
    const here = currentPlace()
    if (here !== place) known = []
    place = here
    const run: Run = { known, sent: [], isExpired: false }
    running.push(run)
    try {
      await work()
    } finally {
      running.splice(running.indexOf(run), 1)
      // What nobody has waited for, such as a notice, is no part of what the user wants.
      run.sent = run.sent.filter(({ outcome }) => outcome)
      known = isDone(run) ? [] : leftOf(run)
    }
    // What is typed waits here for its user to come back.
    if (run.isExpired && !isDone(run)) leadToSignIn(800)
  }
}

/** A run that sent nothing, since its user said no or something was missing, has changed nothing. */
const isDone = ({ sent }: Run) => sent.length > 0 && sent.every(({ outcome }) => outcome === 'done')

/** What may stand on the server after a run that was not all done. */
function leftOf({ known, sent }: Run) {
  const kept = sent.filter(({ outcome }) => outcome !== 'refused')
  const isRepeated = ({ key }: Sent) => sent.some(other => other.key === key)
  // Something else was done, such as the opposite.
  if (kept.length && !known.some(isRepeated)) return kept
  const isReplaced = ({ path }: Sent) => kept.some(other => other.path === path)
  return [...known.filter(one => !isReplaced(one) && !isRepeated(one)), ...kept]
}

/** Notes what is about to be sent, and gives it its key. */
export function register(path: string, wish: string) {
  const run = running.at(-1)
  const isFree = ({ key }: Sent) => !run?.sent.some(other => other.key === key)
  const before = run?.known.find(one => one.path === path && one.wish === wish && isFree(one))
  const sent: Sent = { path, wish, key: before?.key ?? randomText() }
  run?.sent.push(sent)
  return {
    key: sent.key,
    settle(outcome: Outcome) {
      sent.outcome = outcome
    },
  }
}

/** A service has found the session over. Whoever has signed in again goes on with what they were doing. */
export function noteExpiry() {
  const run = running.at(-1)
  if (run) run.isExpired = true
}
