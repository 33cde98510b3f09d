/*
 * Lists frequent decisions as buttons, each of which opens the decision editor through the book's
 * context with that item already on a board meeting. Names and descriptions come from the decision
 * specs, looked up by key, and a key without a spec is left out. The list starts folded and its
 * link shows the rest.
 */
import { decisionSpecOf } from '../../../model/secretarial/decisions/decisions'
import { Card, Section } from '../../ui/layout'
import { useFoldedList } from '../../ui/use-folded-list'
import { useBook } from '../use-book'

/**
 * The order matters, as only the first six show while folded. With twelve keys the list stops
 * after "transfer" and the link reads "More decisions (6)".
 */
const COMMON_DECISIONS = [
  'bank-signatories',
  'bank-open',
  'director-appoint',
  'director-leave',
  'allot',
  'transfer',
  'authorise',
  'office-move',
  'charge',
  'md-appoint',
  'auditor-appoint',
  'custom',
]
const MOST_SHOWN = 6

/** Each opens a board meeting with that one decision. */
export function CommonDecisions() {
  const { decide } = useBook()
  const hidden = COMMON_DECISIONS.length - MOST_SHOWN
  const { shown, link } = useFoldedList(
    COMMON_DECISIONS,
    MOST_SHOWN,
    `More decisions (${hidden})`,
    'Show fewer decisions',
  )
  return (
    <Section title="Common decisions">
      <Card>
        <ul className="grid gap-px bg-line sm:grid-cols-2">
          {shown
            .flatMap(key => decisionSpecOf(key) ?? [])
            .map(({ key, name, desc }) => (
              <li key={key} className="bg-card">
                <button
                  type="button"
                  onClick={() => decide({ kind: 'board', items: [key] })}
                  className="no-hit flex h-full w-full flex-col px-4 py-3 text-left transition-colors hover:bg-hover"
                >
                  <span className="block font-medium text-sm">{name}</span>
                  <span className="block text-compact text-muted">{desc}</span>
                </button>
              </li>
            ))}
        </ul>
      </Card>
      <p className="mt-3 text-sm">{link}</p>
    </Section>
  )
}
