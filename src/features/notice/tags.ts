export type TagKind = 'primary' | 'success' | 'warning' | 'error' | 'default'

/** A word about a row. */
export interface Tag {
  text: string
  kind?: TagKind
}
