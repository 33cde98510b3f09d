/*
 * Offers the decisions open to the directors or to the members in a list that unfolds below its
 * button. The catalogue is narrowed to one body, sorted into labelled groups and drawn as buttons.
 * Only whether the list is open is kept here; the key of a pick goes to the parent, which does the
 * adding.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { DECISION_GROUPS, type DecisionGroup } from '../../../../model/secretarial/decision'
import { DECISIONS } from '../../../../model/secretarial/decisions/decisions'
import { Collapse } from '../../../ui/motion'

interface AddDecisionPickerProps {
  /** for the members to decide */
  general: boolean
  onPick(key: string): void
}

/** All that the directors, or the members, can decide here. */
export function AddDecisionPicker({ general, onPick }: AddDecisionPickerProps) {
  const [isOpen, setOpen] = useState(false)
  const offered = DECISIONS.filter(({ body }) => body === (general ? 'general' : 'board'))
  // Groups follow the order of DECISION_GROUPS, and the entries within them that of DECISIONS. A
  // group with nothing for this body is dropped, or its label would stand over an empty section.
  // The cast is needed because Object.entries gives its keys as plain strings.
  const groups = Object.entries(DECISION_GROUPS)
    .map(([group, label]) => ({
      label,
      entries: offered.filter(one => one.group === (group as DecisionGroup)),
    }))
    .filter(({ entries }) => entries.length)
  return (
    <div className="rounded-lg border border-line-strong border-dashed">
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={({ currentTarget }) => {
          setOpen(!isOpen)
          // The state set above shows only in the next render, so isOpen still has the old value
          // here: false means that this press opens the list. Closing it doesn't scroll.
          if (!isOpen) currentTarget.scrollIntoView({ block: 'start', behavior: 'smooth' })
        }}
        className="no-hit -outline-offset-2 flex scroll-mt-4 h-11 w-full items-center justify-center gap-2 rounded-lg font-medium text-sm transition-colors hover:bg-hover"
      >
        <Plus aria-hidden="true" className="size-4" />
        {general ? 'Add a resolution' : 'Add a decision'}
      </button>
      <Collapse open={isOpen}>
        <div className="quiet-scroll max-h-80 overflow-y-auto border-line border-t p-1.5">
          {groups.map(({ label, entries }) => (
            <section key={label} aria-label={label}>
              <h4 className="px-2.5 pt-2.5 pb-1 font-medium text-muted text-xs">{label}</h4>
              {entries.map(({ key, name, desc }) => (
                <button
                  key={key}
                  type="button"
                  onClick={() => {
                    // The list folds with each pick, so adding two decisions means opening it
                    // twice.
                    setOpen(false)
                    onPick(key)
                  }}
                  className="no-hit -outline-offset-2 block w-full rounded-md px-2.5 py-2 text-left transition-colors hover:bg-hover"
                >
                  <span className="block font-medium text-sm">{name}</span>
                  <span className="block text-compact text-muted">{desc}</span>
                </button>
              ))}
            </section>
          ))}
        </div>
      </Collapse>
    </div>
  )
}
