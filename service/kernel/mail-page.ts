import { escapeHtml } from '../../model/escape-html'
import { withFullStop } from '../../model/words'

export interface MailText {
  /** what somebody types from it */
  code?: string
  /** paragraphs of plain text */
  lines: string[]
  button?: { label: string; url: string }
  /** the other answer, where there are two */
  secondButton?: { label: string; url: string }
  /** small print, such as why this came */
  foot?: string
  /** in whose name it comes, beside the product's */
  company?: string
}

/** One mail as plain text and as a simple page that reads well on a phone. */
export function mailPage({ code, lines, button, secondButton, foot, company }: MailText) {
  const smallPrint = [foot, company && withFullStop(`Sent with VexoKX for ${company}`)].filter(
    text => text !== undefined,
  )
  return {
    text: [
      code && `Your code is ${code}`,
      ...lines,
      button && `${button.label}: ${button.url}`,
      secondButton && `${secondButton.label}: ${secondButton.url}`,
      ...smallPrint,
    ]
      .filter(Boolean)
      .join('\n\n'),
    html: `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<body style="margin:0;padding:32px 20px;background:#fcfcfb;color:#1c1b1f;font:16px/1.55 -apple-system,'Segoe UI',Inter,Roboto,sans-serif">
<div style="max-width:480px;margin:0 auto">
<p style="margin:0 0 24px;font-weight:650;letter-spacing:-.01em">${escapeHtml(company ?? 'VexoKX')}</p>
${code ? largeCode(code) : ''}
${lines.map(line => `<p style="margin:0 0 16px">${escapeHtml(line).replaceAll('\n', '<br>')}</p>`).join('\n')}
${button ? buttonOf(button) : ''}
${secondButton ? buttonOf(secondButton, QUIET) : ''}
<p style="margin:32px 0 0;color:#6b6872;font-size:13px">${smallPrint.map(escapeHtml).join('<br>')}</p>
</div>
</body>
</html>`,
  }
}

/** Easy to read across a desk, and to pick with a finger. */
const largeCode = (code: string) => `<p style="margin:0">Your code is</p>
<p style="margin:0 0 16px;font-size:32px;font-weight:650;letter-spacing:.08em">${escapeHtml(code)}</p>`

const FILLED = 'background:#7238da;color:#fff'
const QUIET = 'background:#fff;color:#1c1b1f;border:1px solid #d8d6dd'

function buttonOf({ label, url }: NonNullable<MailText['button']>, look = FILLED) {
  return `<p style="margin:24px 0"><a href="${escapeHtml(url)}" style="display:inline-block;padding:12px 20px;border-radius:10px;${look};text-decoration:none;font-weight:600">${escapeHtml(label)}</a></p>`
}
