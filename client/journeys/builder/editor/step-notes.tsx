/*
 * Shows read-only background under a step's fields: its legal basis, what it should include, the
 * usual mistakes of new people in its role, and why it exists. Each block appears only if its own
 * data is there, so a plain step adds nothing to the editor.
 */
import { Check, Scale } from 'lucide-react'
import type { JourneyRole, JourneyStep } from '../../../../model/journeys/journey'
import { legalBasisLabel } from '../../../../model/journeys/vocabulary'
import { PitfallsBox } from '../roles/pitfalls-box'

/** What the role library knows about a step, and where those in its role go wrong. */
export function StepNotes({ step, role }: { step: JourneyStep; role: JourneyRole | undefined }) {
  // Steps may lack a checklist, and the empty default lets its length be read below. The law text
  // and the "Applies" line sit inside the legal block, so they stay hidden on a step that has them
  // but no legal basis.
  const { legal, lawShort, law, appliesWhen, checklist = [], why } = step
  return (
    <>
      {legal && (
        <div data-tour="jb-step-legal" className="flex gap-2 rounded-md border border-line p-3 text-sm">
          <Scale aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-muted" />
          <div className="grid min-w-0 gap-1">
            <p className="font-medium">{legalBasisLabel(legal, lawShort)}</p>
            {law && <p className="text-muted">{law}</p>}
            {appliesWhen && (
              <p className="text-muted">
                <strong className="font-semibold text-foreground">Applies:</strong> {appliesWhen}
              </p>
            )}
          </div>
        </div>
      )}
      {checklist.length > 0 && (
        <div className="rounded-md bg-surface p-3 text-sm">
          <p className="font-medium">It should include</p>
          <ul className="mt-1.5 grid gap-1">
            {checklist.map(item => (
              <li key={item} className="flex gap-2">
                <Check aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-good" />
                {item}
              </li>
            ))}
          </ul>
        </div>
      )}
      {role && <PitfallsBox title={`New ${role.t.toLowerCase()} joiners often`} items={role.mistakes} />}
      {why && <p className="rounded-md bg-violet-soft p-3 text-sm text-violet-ink">{why}</p>}
    </>
  )
}
