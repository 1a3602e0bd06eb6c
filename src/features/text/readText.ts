/** A piece of a line: plain, stressed, a clause that readers must not miss, or a link. */
export interface Run {
  text: string
  mark?: 'strong' | 'clause'
  address?: string
}

const kinds = { '# ': 'title', '## ': 'section', '### ': 'heading', '> ': 'date', '- ': 'item' } as const

export type Block =
  | { kind: (typeof kinds)[keyof typeof kinds] | 'paragraph'; runs: Run[] }
  | { kind: 'table'; rows: string[][] }

const marked = /\*\*(.+?)\*\*|__(.+?)__|\[([^\]]+)\]\(((?:https?:\/\/|tel:|#\/)[^)]+)\)/g

function readRuns(line: string): Run[] {
  const runs: Run[] = []
  let end = 0
  for (const { 0: whole, 1: strong, 2: clause, 3: text, 4: address, index } of line.matchAll(marked)) {
    if (index > end) runs.push({ text: line.slice(end, index) })
    if (address) runs.push({ text, address })
    else {
      const mark = strong ? 'strong' : 'clause'
      runs.push(...readRuns(strong || clause).map(run => ({ ...run, mark }) as const))
    }
    end = index + whole.length
  }
  if (end < line.length) runs.push({ text: line.slice(end) })
  return runs
}

/**
 * Reads a document. Each line is a block: "# " title, "## " section, "### " heading, "> " date, "- " item,
 * "| a | b |" a row of a table. Inside a line: **stressed**, __important clause__, [link](address), and {name}
 * for what this build says about the operator.
 */
export function readText(text: string, names: Record<string, string>): Block[] {
  const blocks: Block[] = []
  const filled = text.replace(/\{(\w+)\}/g, (whole, name) => names[name] ?? whole)
  for (const line of filled.split('\n').filter(Boolean)) {
    if (line.startsWith('| ')) {
      const row = line.slice(2, -2).split(' | ')
      const last = blocks.at(-1)
      if (last?.kind === 'table') last.rows.push(row)
      else blocks.push({ kind: 'table', rows: [row] })
      continue
    }
    const sign = /^(#{1,3}|>|-) /.exec(line)?.[0] ?? ''
    blocks.push({
      kind: kinds[sign as keyof typeof kinds] ?? 'paragraph',
      runs: readRuns(line.slice(sign.length)),
    })
  }
  return blocks
}
