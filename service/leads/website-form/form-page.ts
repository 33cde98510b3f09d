/*
 * Builds the HTML that a visitor of the enquiry form gets: the form itself, the thanks, or a word
 * that it is switched off. All three go through page, which adds the head, the style and the
 * title. The form is drawn from its wording and a FormState, so one function serves both an empty
 * form and one that comes back with what was typed, what is wrong and perhaps a sum to answer.
 * Text from outside is escaped where it enters the markup.
 */
import { escapeHtml } from '../../../model/escape-html'
import type { WrittenPage } from '../../../model/kernel/written-page'
import type { WebsiteForm } from '../../../model/leads/intake'

/**
 * The part of the form's settings that visitors get to see.
 */
type Wording = Pick<WebsiteForm, 'title' | 'intro' | 'thanks' | 'business'>

/** What stands in the form, and what is to be mended. */
export interface FormState {
  /** of this page alone */
  mark: string
  /**
   * As typed, by field name. A missing one shows as empty.
   */
  values: Record<string, string>
  /**
   * By field name, like the values; a field that isn't in here is shown as being in order.
   */
  problems: Record<string, string>
  /** for somebody who may be a machine */
  question?: string | undefined
}

/** It needs no script, and little of a slow line. */
export function formPage(wording: Wording, state: FormState): WrittenPage {
  const { title, intro, business } = wording
  const { mark, question } = state
  // Ties the state to fieldOf, so the calls below name only what differs.
  const field = (name: string, label: string, attributes: string) => fieldOf(name, label, attributes, state)
  return page(
    title,
    `${intro && `<p>${escapeHtml(intro)}</p>`}
<form method="post">
<input type="hidden" name="mark" value="${escapeHtml(mark)}">
<p class="away" aria-hidden="true"><label>Leave this empty <input name="${TRAP}" tabindex="-1" autocomplete="off"></label></p>
${field('name', 'Your name', 'autocomplete="name" maxlength="120" required')}
${field('phone', 'Phone', 'type="tel" autocomplete="tel" maxlength="40" required')}
${field('email', 'Email (optional)', 'type="email" autocomplete="email" maxlength="254"')}
${business ? field('business', 'Business name (optional)', 'autocomplete="organization" maxlength="120"') : ''}
<label for="message">How can we help? (optional)</label>
<textarea id="message" name="message" rows="3" maxlength="${LONGEST_MESSAGE}">${escapeHtml(state.values.message ?? '')}</textarea>
${question ? field('answer', question, 'inputmode="numeric" autocomplete="off" maxlength="4" required') : ''}
<button>Send</button>
</form>`,
  )
}

export const thanksPage = ({ title, thanks }: Wording) =>
  page(title, `<p role="status">${escapeHtml(thanks)}</p>`)

/**
 * Comes with status 200 like the other pages, as the address itself is still right.
 */
export const offPage = () => page('Not taking enquiries', '<p>This form is switched off just now.</p>')

/** People don't see it; machines fill in all there is. */
export const TRAP = 'leave_empty'

/** In Bangla, nine signs for each letter on their way here. */
export const LONGEST_MESSAGE = 1000

/**
 * The name and the attributes go into the markup as they are, so only fixed text from this file
 * belongs there. Label, value and problem are escaped. With a problem, the input points to the
 * text below it by id, so a screen reader tells both together.
 */
function fieldOf(name: string, label: string, attributes: string, { values, problems }: FormState) {
  const problem = problems[name]
  return `<label for="${name}">${escapeHtml(label)}</label>
<input id="${name}" name="${name}" ${attributes} value="${escapeHtml(values[name] ?? '')}"${
    problem ? ` aria-invalid="true" aria-describedby="${name}-problem"` : ''
  }>${problem ? `<p class="problem" id="${name}-problem">${escapeHtml(problem)}</p>` : ''}`
}

/**
 * The title is escaped here, so callers hand it over raw; escaping it before would show
 * “&amp;amp;” to people. The content is taken as finished markup, and whoever builds it must have
 * escaped it.
 */
const page = (title: string, content: string): WrittenPage => ({
  status: 200,
  html: `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<meta name="color-scheme" content="light dark">
<meta name="robots" content="noindex">
<title>${escapeHtml(title)}</title>
<style>${STYLE}</style>
<main>
<h1>${escapeHtml(title)}</h1>
${content}
</main>
</html>
`,
})

/**
 * The trap field is moved far off to the left by .away, out of people's sight, but stays an
 * ordinary input in the markup.
 */
const STYLE = `
:root { --ink: #1b1a1e; --soft: #57545c; --paper: #fff; --line: #0005; --bad: #b4231c; --button: #1b1a1e; --on: #fff }
@media (prefers-color-scheme: dark) {
  :root { --ink: #f2f1f4; --soft: #b3b0b9; --paper: #1b1a1e; --line: #fff6; --bad: #ff9b94; --button: #f2f1f4; --on: #1b1a1e }
}
* { box-sizing: border-box }
body { margin: 0; background: var(--paper); color: var(--ink); font: 1rem/1.5 system-ui, sans-serif; overflow-wrap: anywhere }
main { max-width: 30rem; margin: 0 auto; padding: 1.25rem }
h1 { font-size: 1.375rem; line-height: 1.3; margin: 0 }
p { margin: .375rem 0 0; color: var(--soft) }
label { display: block; margin: .875rem 0 .25rem; font-size: .875rem; font-weight: 500 }
input, textarea, button { width: 100%; font: inherit; border-radius: 8px; padding: .5rem .75rem }
input, textarea { color: inherit; background: transparent; border: 1px solid var(--line); display: block }
textarea { resize: vertical }
:focus-visible { outline: 3px solid #7f47e6; outline-offset: 1px }
[aria-invalid] { border-color: var(--bad) }
.problem { color: var(--bad); font-size: .875rem }
.away { position: absolute; left: -999rem }
button { margin-top: 1.125rem; padding: .625rem; border: 0; background: var(--button); color: var(--on); font-weight: 600; cursor: pointer }
`
