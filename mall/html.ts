/*
 * Builds small HTML pages and sends them as a reply. The title is escaped while the page is put
 * together, so callers pass it as plain text; the body goes in unchanged.
 */
import type { FastifyReply } from 'fastify'

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

/**
 * Null and undefined become empty text. One pass replaces all signs, so the "&" of a new "&lt;"
 * isn't escaped again.
 */
export const escaped = (text: unknown) => String(text ?? '').replace(/[&<>"]/g, sign => entities[sign])

const htmlPage = (title: string, body: string) => `<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escaped(title)}</title>
<style>
body { max-width: 420px; margin: 12vh auto; padding: 0 24px; font: 16px/1.6 system-ui, sans-serif; color: #222 }
a, button { display: block; box-sizing: border-box; width: 100%; margin: 12px 0; padding: 12px; border: 0;
  border-radius: 8px; background: #f2f2f2; color: #222; font: inherit; text-align: center; text-decoration: none }
.yes { background: #07c160; color: #fff }
</style>
<h1>${escaped(title)}</h1>
${body}
</html>`

/** A small page of the mall's own; `body` is markup, so every outside text in it must be `escaped`. */
export const sendPage = (reply: FastifyReply, title: string, body: string) =>
  reply.type('text/html; charset=utf-8').send(htmlPage(title, body))
