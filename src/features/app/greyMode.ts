/** A time window in which the whole app is shown in a special style. */
export interface PageStyle {
  status: number
  /** 1 returns every year. */
  type: number
  /** Milliseconds, as a number or its text. */
  begin_time: number | string
  end_time: number | string
}

function fieldsOf(time: Date) {
  return [time.getFullYear(), time.getMonth(), time.getDate(), time.getHours()]
}

/**
 * Whether the first active style is due now. Year, month, day and hour are compared each by itself:
 * a window from the 1st 10:00 to the 5th 12:00 means 10 to 12 o'clock on each of the five days.
 */
export function checkTemplateStyleTime(styles: PageStyle[] | undefined, now = new Date()): boolean {
  const style = styles?.find(({ status }) => status === 1)
  if (!style) return false
  const begin = fieldsOf(new Date(Number(style.begin_time)))
  const end = fieldsOf(new Date(Number(style.end_time)))
  return fieldsOf(now).every((value, field) => {
    const everyYear = field === 0 && style.type === 1
    return everyYear || (begin[field] <= value && value <= end[field])
  })
}
