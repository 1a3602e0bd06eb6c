import { type Component, computed, nextTick, ref, shallowReactive } from 'vue'
import { useOnce } from '@/common/useOnce'
import { toast } from '@/runtime/feedback'
import { usePage } from '@/runtime/page'
import type { Option } from './options'

/** What is wrong with a value, or nothing. */
export type Check<T> = (value: T) => string | undefined

/** A field as data. Attributes of an input, such as `inputmode` and `maxlength`, stand beside the rest. */
export interface Field<T> {
  /** What the field holds at first. */
  value: T
  check?: Check<T>
  label?: string
  placeholder?: string
  /** What else the user should know, below the field. */
  hint?: string
  /** Marks the field; the `check` is what holds it back. */
  required?: boolean
  /** Takes and gives the value as `v-model`; a component of its own is for what one form alone asks. */
  control?: 'text' | 'area' | 'switch' | 'choice' | 'picker' | 'file' | 'photos' | 'range' | Component
  /** Of a choice or a picker. A function reads those that arrive later. */
  options?: readonly Option[] | (() => readonly Option[])
  /** Which files a file field takes, such as ".pdf". */
  accept?: string
  /** Of photos: how many, and how large each may be in bytes. */
  most?: number
  largest?: number
  /** A single photo that belongs to a set with those of other fields. */
  ofSeveral?: boolean
  /** A picture that shows what is wanted. */
  sample?: string
  type?: string
  min?: string
  max?: string
  inputmode?: 'text' | 'tel' | 'numeric' | 'decimal' | 'email' | 'url'
  autocomplete?: string
  autocapitalize?: string
  maxlength?: number
  /** Of an area: the same, and the user sees how much is used. */
  limit?: number
  clearable?: boolean
  readonly?: boolean
}

export type Fields<V> = { [K in keyof V]: Field<V[K]> }
export type Faults<V> = { [K in keyof V]?: string }

/** What the view of a form shows. */
export interface FormState<V> {
  fields: Fields<V>
  values: V
  visible: (keyof V)[]
  labels: Labels<V>
  faults: Faults<V>
}

type Labels<V> = { [K in keyof V]?: string }

interface FormOptions<V> {
  /** Fields that this form has no use for now: neither drawn nor checked. */
  hides?: (values: V) => (keyof V)[]
  /** What fields are called when that depends on others. */
  labels?: (values: V) => Labels<V>
  /** Faults that no field shows by itself. */
  check?: (values: V) => Faults<V>
}

/** The values of a form, what is wrong with them, and their way to the server. */
export function useForm<V extends object>(fields: Fields<V>, { hides, labels, check }: FormOptions<V> = {}) {
  const page = usePage()
  const { isBusy, once } = useOnce()
  const names = Object.keys(fields) as (keyof V)[]
  const known = Object.fromEntries(names.map(name => [name, fields[name].value])) as V
  const values = shallowReactive({ ...known }) as V
  /** Faults show only after the first try to send the form. */
  const isChecked = ref(false)

  const visible = computed(() => {
    const hidden = hides?.(values) ?? []
    return names.filter(name => !hidden.includes(name))
  })
  const faults = computed(() => {
    const found: Faults<V> = {}
    if (!isChecked.value) return found
    const others = check?.(values)
    for (const name of visible.value) {
      const fault = fields[name].check?.(values[name]) ?? others?.[name]
      if (fault) found[name] = fault
    }
    return found
  })

  /** Takes over a record that has come; what the user typed meanwhile stays. */
  function fill(record: Partial<V>) {
    for (const name of names) {
      if (record[name] === undefined) continue
      if (values[name] === known[name]) values[name] = record[name]
      known[name] = record[name]
    }
  }

  /** Runs once at a time, and only when nothing is wrong; else the user is led to the first fault. */
  async function submit(send: () => Promise<unknown>) {
    if (isBusy.value) return
    isChecked.value = true
    const [fault] = Object.values<string | undefined>(faults.value)
    if (!fault) {
      isChecked.value = false
      return once(send)
    }
    toast(fault)
    await nextTick()
    page.frame?.querySelector<HTMLElement>('[aria-invalid=true]')?.focus()
  }

  return {
    fields,
    values,
    fill,
    submit,
    /** For what else the form can do, such as delete: not while it is being sent. */
    once,
    get visible() {
      return visible.value
    },
    get labels() {
      return labels?.(values) ?? {}
    },
    get faults() {
      return faults.value
    },
    get isBusy() {
      return isBusy.value
    },
  }
}
