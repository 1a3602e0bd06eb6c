import { expect, test } from 'vitest'
import { checkTemplateStyleTime } from './greyMode'

const style = (begin: string, end: string, type = 0, status = 1) => ({
  status,
  type,
  begin_time: String(new Date(begin).getTime()),
  end_time: new Date(end).getTime(),
})
const may = style('2024-05-01T10:00', '2024-05-05T12:00')
const everyMay = { ...may, type: 1 }

test.each([
  ['within the hours of a later day', [may], '2024-05-03T12:59', true],
  ['outside the hours', [may], '2024-05-03T13:00', false],
  ['another year', [may], '2025-05-03T11:00', false],
  ['another year of a yearly style', [everyMay], '2025-05-03T11:00', true],
  [
    'a window over the end of a month',
    [style('2024-03-30T00:00', '2024-04-02T23:00')],
    '2024-03-31T11:00',
    false,
  ],
  [
    'only the first active style counts',
    [{ ...may, status: 0 }, style('2020-01-01', '2020-01-02'), may],
    '2024-05-03T11:00',
    false,
  ],
  ['an inactive one before it', [{ ...may, status: 0 }, may], '2024-05-03T11:00', true],
  ['no style', [], '2024-05-03T11:00', false],
  ['no list', undefined, '2024-05-03T11:00', false],
])('%s', (_, styles, now, due) => expect(checkTemplateStyleTime(styles, new Date(now))).toBe(due))
