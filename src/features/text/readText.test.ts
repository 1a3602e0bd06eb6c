/*
 * Checks single blocks against their expected runs, then reads each bundled document and looks for
 * marks left in the result.
 */
import { expect, test } from 'vitest'
import { operator } from '@/store/operator'
import { readText } from './readText'

// A link inside a clause keeps the clause's mark beside its address. A `javascript:` address makes
// no link, so its source stays as text.
test.each([
  ['# 标题', { kind: 'title', runs: [{ text: '标题' }] }],
  [
    '1.1 **【期限】**共__七天__。',
    {
      kind: 'paragraph',
      runs: [
        { text: '1.1 ' },
        { text: '【期限】', mark: 'strong' },
        { text: '共' },
        { text: '七天', mark: 'clause' },
        { text: '。' },
      ],
    },
  ],
  [
    '- __见[政策](#/pages/a)__',
    {
      kind: 'item',
      runs: [
        { text: '见', mark: 'clause' },
        { text: '政策', mark: 'clause', address: '#/pages/a' },
      ],
    },
  ],
  ['[{phone}](tel:{phone})', { kind: 'paragraph', runs: [{ text: '400', address: 'tel:400' }] }],
  ['[点我](javascript:alert)', { kind: 'paragraph', runs: [{ text: '[点我](javascript:alert)' }] }],
  [
    '| 名称 | 目的 |\n| 甲 | 支付 |',
    {
      kind: 'table',
      rows: [
        ['名称', '目的'],
        ['甲', '支付'],
      ],
    },
  ],
])('%s', (text, block) => {
  expect(readText(text, { phone: '400' })).toEqual([block])
})

/**
 * Loaded eagerly because `test.each` needs its rows while the tests are being collected.
 */
const documents = import.meta.glob<string>('./documents/**/*.txt', {
  query: '?raw',
  import: 'default',
  eager: true,
})

test.each(Object.entries(documents))('%s leaves no mark unread', (_, text) => {
  // Also fails on a `{name}` placeholder for which `operator` gave no value.
  expect(JSON.stringify(readText(text, operator))).not.toMatch(/\*\*|__|\]\(|\{\w+\}/)
})
