import type { InjectionKey } from 'vue'

/** What stands around the control of every field. */
export interface RowProps {
  label?: string
  /** What is wrong with the value. */
  fault?: string
  /** What else the user should know, below the field. */
  hint?: string
  /** Marks the field as one that can't stay empty. */
  required?: boolean
}

/** Whether the labels of a form all stand above their fields. */
export const labelsAbove: InjectionKey<boolean> = Symbol('labels above')
