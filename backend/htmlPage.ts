export const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Returns a small web page, such as the preview of a document. `content` is HTML. */
export function htmlPage(title: string, content: string): Response {
  const page = `<!doctype html>
<html lang="zh-Hans"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${escaped(title)}</title>
<body style="margin:16px;color:#22252e;font:15px/22px sans-serif;overflow-wrap:anywhere">
<h1 style="font-size:17px">${escaped(title)}</h1>
${content}`
  return new Response(page, { headers: { 'Content-Type': 'text/html; charset=UTF-8' } })
}
