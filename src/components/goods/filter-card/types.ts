export type SortDirection = '' | 'asc' | 'desc'

export interface FilterItem {
  /** Key of its text. */
  text: string
  /** The column to sort by, or whatever the list makes of it. */
  key: string
  isSort?: boolean
}
