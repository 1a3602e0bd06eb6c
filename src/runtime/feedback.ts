import { reactive, shallowReactive } from 'vue'

type ToastIcon = 'none' | 'success' | 'fail'

interface ToastOptions {
  /** Milliseconds. */
  duration?: number
  icon?: ToastIcon
}

interface DialogOptions {
  title?: string
  message: string
  confirmText?: string
  cancelText?: string
  /** One button alone: the dialog only tells. */
  alert?: boolean
}

interface PromptOptions {
  title: string
  value?: string
  placeholder?: string
  maxlength?: number
}

/** What the feedback layer above all pages shows now. */
export const shown = reactive({
  toast: undefined as { text: string; icon: ToastIcon } | undefined,
  loading: undefined as string | undefined,
})

/** A question to the user: one at a time, the next waits. */
export type Question = { id: number } & (
  | { kind: 'dialog'; options: DialogOptions; answer: (sure: boolean) => void }
  | { kind: 'prompt'; options: PromptOptions; answer: (text: string | undefined) => void }
  | { kind: 'choose'; options: string[]; answer: (index: number | undefined) => void }
)

export const questions = shallowReactive<Question[]>([])

let asked = 0
let toastTimer: ReturnType<typeof setTimeout> | undefined
/** Starts the time of a toast that waits behind the loading indicator. */
let showWaiting: (() => void) | undefined

/** Shows a short text; a new one replaces the old. Its time begins when the loading indicator is gone. */
export function toast(text: string, { duration = 1500, icon = 'none' }: ToastOptions = {}) {
  hideToast()
  if (!text) return
  shown.toast = { text, icon }
  const start = () => (toastTimer = setTimeout(hideToast, duration))
  if (shown.loading === undefined) start()
  else showWaiting = start
}

export function hideToast() {
  clearTimeout(toastTimer)
  showWaiting = undefined
  shown.toast = undefined
}

/** There is one loading indicator: whoever ends first hides it. */
export function showLoading(text = '加载中') {
  shown.loading = text
}

export function hideLoading() {
  covered = undefined
  shown.loading = undefined
  showWaiting?.()
  showWaiting = undefined
}

/** What a page waits for that another one covers. */
let covered: { page: unknown; text: string } | undefined

/** The loading indicator belongs to the page on which it came up: who has left that one has other things to read. */
export function turnTo(page: unknown, former: unknown) {
  const text = shown.loading
  if (text !== undefined) {
    hideLoading()
    covered = { page: former, text }
  } else if (covered?.page === page) showLoading(covered?.text)
}

/** Takes a question off the list; it is answered once, however often a button is tapped. */
export function take(question: Question) {
  const place = questions.indexOf(question)
  if (place >= 0) questions.splice(place, 1)
  return place >= 0
}

/** Ends a question as if the user had closed it. */
export function dismiss(question: Question) {
  if (!take(question)) return
  if (question.kind === 'dialog') question.answer(false)
  else question.answer(undefined)
}

/** Puts a question to the user. One that already waits for its answer, as after a double tap, is not put twice. */
function ask(question: Question) {
  const wording = ({ kind, options }: Question) => JSON.stringify([kind, options])
  const isRepeated = questions.some(other => wording(other) === wording(question))
  questions.push(question)
  if (isRepeated) dismiss(question)
}

/** Answers whether the user confirmed. */
export const dialog = (options: DialogOptions) =>
  new Promise<boolean>(answer => ask({ id: asked++, kind: 'dialog', options, answer }))

/** Answers the text that the user typed, or nothing when they cancelled. */
export const prompt = (options: PromptOptions) =>
  new Promise<string | undefined>(answer => ask({ id: asked++, kind: 'prompt', options, answer }))

/** An action sheet; answers the chosen index, or nothing when it was closed. */
export const choose = (options: string[]) =>
  new Promise<number | undefined>(answer => ask({ id: asked++, kind: 'choose', options, answer }))
