/*
 * Turns a chosen text, colour and style into an HTML link with its whole look written inline.
 * buttonLook gives the styles as a React style object, used as it is by the preview and turned
 * into CSS text by applyButtonHtml.
 */
import { escapeHtml } from '../../../../model/escape-html'

export const BUTTON_TEXTS = ['Apply now', 'Apply for this job', 'আবেদন করুন']
export const BUTTON_COLOURS = { Violet: '#7238DA', Black: '#111111', Green: '#0C7A43', Blue: '#1F5FD0' }

export interface ApplyButton {
  text: string
  colour: string
  style: 'solid' | 'outline'
}

/** A link that looks like a button on any website, without anything of ours on it. */
export function applyButtonHtml(url: string, button: ApplyButton) {
  // React names become CSS names: borderRadius gives border-radius:10px. The result stands in a
  // double-quoted attribute, which is why the font name uses single quotes.
  const look = Object.entries(buttonLook(button))
    .map(([name, value]) => `${name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`)}:${value}`)
    .join(';')
  return `<a href="${escapeHtml(url)}" target="_blank" rel="noopener" style="${look}">${escapeHtml(button.text)}</a>`
}

export const buttonLook = ({ colour, style }: ApplyButton) => ({
  display: 'inline-block',
  padding: '12px 22px',
  borderRadius: '10px',
  background: style === 'solid' ? colour : 'transparent',
  color: style === 'solid' ? '#fff' : colour,
  border: `2px solid ${colour}`,
  font: "600 15px/1.2 system-ui,-apple-system,'Segoe UI',sans-serif",
  textDecoration: 'none',
})
