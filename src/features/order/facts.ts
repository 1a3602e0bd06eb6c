/** Something known of an order or its payment, as people read it. */
export interface Fact {
  name: string
  text?: string
  canCopy?: boolean
  /** Marks the one that most readers look for. */
  isMain?: boolean
  isUrgent?: boolean
  /** Rarely asked for. */
  isMinor?: boolean
}

/** What says nothing. */
const quiet = ['', '否', '无', '-', '￥0.00', '￥0']

/** Whether it stands back behind the others. */
export const isAside = ({ text = '', isMain, isMinor }: Fact) => isMinor || (!isMain && quiet.includes(text))
