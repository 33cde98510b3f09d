/*
 * Renders a scheme as its readers will see it: name, audience and a sentence for each rule. It
 * draws from the `body` being edited, so unsaved changes show as well, while `design` supplies the
 * names and prices that the wording needs.
 */
import type { SchemeBody } from '../../../model/incentives/scheme'
import { audiencePhrase } from '../../../model/incentives/words/audience-text'
import { ruleSentence } from '../../../model/incentives/words/rule-sentence'
import type { SchemeDesign } from './use-scheme'

/** The scheme as everybody whom it's for will read it. */
export function SchemePreview({ body, design }: { body: SchemeBody; design: SchemeDesign }) {
  const { name, audience, parts } = body
  const { nameOf, options } = design
  // The hint stands in for missing rules, whereas the line on payment closes the list in either
  // case. Rule ids serve as keys, so sentences keep their place in React when a rule is removed.
  return (
    <section className="rounded-lg border border-line bg-card p-4 md:p-5">
      <header data-tour="designer-preview">
        <h2 className="font-medium text-compact text-muted">What your team will read</h2>
        <p className="mt-1 font-semibold text-reading">{name || 'Untitled scheme'}</p>
        <p className="text-muted text-sm">For {audiencePhrase(audience, nameOf)}</p>
      </header>
      <ul className="mt-3 list-disc space-y-2 pl-5 text-sm marker:text-faint">
        {parts.map(part => (
          <li key={part.id}>{ruleSentence(part, options.prices)}</li>
        ))}
        {!parts.length && <li>Add a rule to see it in words.</li>}
        <li className="text-muted">
          Worked out each month and paid after an owner approves the statement, to the bank or bKash / Nagad
          account in People.
        </li>
      </ul>
    </section>
  )
}
