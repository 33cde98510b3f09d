/*
 * Lays out the targets of one tool and decides which form is open. With no targets it shows the
 * setup steps and an empty form; otherwise a card for each, with the form in place of the card
 * being edited or below the list for another one. Cards and forms report back through onOverview,
 * and the parent then passes new targets down.
 */
import { Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { ConnectorsOverview } from '../../../model/connectors/overview'
import type { ConnectorTarget, TargetKind } from '../../../model/connectors/targets'
import type { AnswerOf } from '../../../model/rpc'
import { LinkButton } from '../../ui/form/link-button'
import { SheetSection } from '../kit/sheet-section'
import { StepList } from '../kit/step-list'
import { TargetCard } from './target-card'
import { TargetEditor } from './target-editor'

interface TargetListProps {
  kind: TargetKind
  targets: ConnectorTarget[]
  /** what to do in the other tool first */
  steps: ReactNode[]
  placeholder: string
  overview: ConnectorsOverview
  onOverview(overview: ConnectorsOverview): void
  onSaved?(saved: AnswerOf<'connectors.target.save'>): void
  /**
   * Left out for chats, which also takes the menu item for a new secret off their cards.
   */
  onSecret?(secret: string): void
}

/** The addresses of one tool, and the form for another one. */
export function TargetList({ kind, targets, steps, onSaved, onSecret, ...rest }: TargetListProps) {
  // Empty for no open form, a target's id while that one is edited, or ANOTHER. One value for all
  // three means that at most one form is open at a time.
  const [form, setForm] = useState('')
  // Follows the targets, so removing the last one brings the steps and the first form back. That
  // form has no Cancel, as there is nothing to return to.
  const isNew = !targets.length
  const { onOverview } = rest
  // The props that both uses of the editor share; target and onCancel are added where it is drawn.
  const editor = {
    ...{ kind, overview: rest.overview, placeholder: rest.placeholder },
    onSaved(saved: AnswerOf<'connectors.target.save'>) {
      setForm('')
      // Goes before onOverview, so that Webhooks has noted the saved id when the new overview is
      // filtered. The answer of a save is itself an overview with a few extra fields, hence it can
      // be passed on whole.
      onSaved?.(saved)
      onOverview(saved)
    },
  }
  return (
    <>
      {isNew && (
        <SheetSection title="Set it up" tour="tg-steps">
          <StepList items={steps} />
        </SheetSection>
      )}
      {!isNew && (
        <SheetSection
          title={targets.length === 1 ? 'Connected' : `${targets.length} connected`}
          tour="tg-list"
          aside={
            !form && (
              <span data-tour="tg-add">
                <LinkButton onClick={() => setForm(ANOTHER)}>
                  <Plus aria-hidden="true" className="mr-1 inline size-3.5" />
                  Add another
                </LinkButton>
              </span>
            )
          }
        >
          <ul className="grid grid-cols-1 gap-3">
            {targets.map(target =>
              target.id === form ? (
                <li key={target.id} className="rounded-lg border border-line p-4">
                  <TargetEditor {...editor} target={target} onCancel={() => setForm('')} />
                </li>
              ) : (
                <TargetCard
                  key={target.id}
                  target={target}
                  onOverview={onOverview}
                  onEdit={() => setForm(target.id)}
                  {...(onSecret && { onSecret })}
                />
              ),
            )}
          </ul>
        </SheetSection>
      )}
      {(isNew || form === ANOTHER) && (
        <SheetSection title={isNew ? 'Connect' : 'Add another'}>
          <TargetEditor {...editor} onCancel={isNew ? undefined : () => setForm('')} />
        </SheetSection>
      )}
    </>
  )
}

/** In place of the id of one that is edited. */
const ANOTHER = 'another'
