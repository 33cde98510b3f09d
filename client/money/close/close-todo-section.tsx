/*
 * Lists what is left to do for a month, blocking items first and the rest below. A row can offer
 * to acknowledge the item with a reason, to add evidence, or to go to a linked page. The section
 * keeps which item or place was picked, and those two states open the reason dialog and the
 * evidence sheet; the rows just report presses upward. Clearing a state closes what it opened.
 */
import { CircleCheck } from 'lucide-react'
import { useState } from 'react'
import type { CloseMonth, CloseTodo } from '../../../model/money/close'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { Card, Section } from '../../ui/layout'
import { EvidenceMonthSheet } from './evidence-month-sheet'

/**
 * Marks an item about missing evidence. The rest of the key is the place: 'evidence:abc' opens the
 * sheet for 'abc'. The prefix must match the keys that arrive with the month.
 */
const EVIDENCE_KEY = 'evidence:'

/**
 * One text per kind of acknowledgement, used both on the row's button and as the dialog's title,
 * so the two read the same. A new kind of ack needs an entry here.
 */
const ACK_KEYS = { founder_terms: 'close.carry', self_approved: 'close.lookedAt' } as const

/** What needs a person before the month closes, and what is worth doing anyway. */
export function CloseTodoSection({ month }: { month: CloseMonth }) {
  const { period, items, more, blockers, can } = month
  // The whole item is kept and not just its key, because the dialog needs both its ack and its
  // text.
  const [carried, setCarried] = useState<CloseTodo>()
  // Together with the month's id this forms the square that the evidence sheet shows. Undefined
  // means closed.
  const [place, setPlace] = useState<string>()
  // more counts items that aren't in the list. With 5 listed, 3 more and 2 blockers there are 8 in
  // all and 6 optional, and the heading reads "2 needed · 6 optional". A count of 0 is falsy and
  // drops out of that text.
  const all = items.length + more
  const optional = all - blockers
  // Splits the listed items alone; those counted in more belong to neither group and get a line of
  // their own at the bottom. A group without items isn't drawn, so its title doesn't stand there
  // alone.
  const groups = [
    { title: translate('close.blocks'), tone: 'text-warn', items: items.filter(({ blocks }) => blocks) },
    { title: translate('close.worth'), tone: 'text-muted', items: items.filter(({ blocks }) => !blocks) },
  ]
  return (
    <Section
      title={translate('close.todo')}
      tour="close-todo"
      aside={
        all > 0 &&
        [blockers && `${blockers} needed`, optional && `${optional} optional`].filter(Boolean).join(' · ')
      }
    >
      <Card>
        {!all && (
          <p className="flex items-center gap-2 px-4 py-4 text-sm">
            <CircleCheck className="size-4 text-good" aria-hidden="true" />
            {translate('close.todo.none')}
          </p>
        )}
        {groups.map(
          ({ title, tone, items }) =>
            items.length > 0 && (
              <div key={title} className="border-line border-t first:border-t-0">
                <h3 className={`px-4 pt-3 font-medium text-compact ${tone}`}>{title}</h3>
                <ul className="divide-y divide-line">
                  {items.map(item => (
                    <CloseTodoRow
                      key={item.key}
                      item={item}
                      canCarry={can.close}
                      onCarry={() => setCarried(item)}
                      onEvidence={setPlace}
                    />
                  ))}
                </ul>
              </div>
            ),
        )}
        {more > 0 && (
          <p className="border-line border-t px-4 py-3 text-compact text-muted">
            {translate('close.more', { n: more })}
          </p>
        )}
      </Card>
      <DialogFor value={carried}>
        {({ ack, text }, open) =>
          ack && (
            <FormModal
              open={open}
              onClose={() => setCarried(undefined)}
              title={translate(ACK_KEYS[ack])}
              desc={text}
            >
              <ReasonForm
                question={translate('close.why')}
                label={translate('inv.save')}
                maxLength={500}
                run={reason => rpc('acc.close.ack', period.id, ack, reason)}
                onDone={() => undefined}
                onClose={() => setCarried(undefined)}
              />
            </FormModal>
          )
        }
      </DialogFor>
      <EvidenceMonthSheet
        square={place ? { place, month: period.id } : undefined}
        onClose={() => setPlace(undefined)}
      />
    </Section>
  )
}

/**
 * canCarry is the month's can.close, so somebody who can't close the month doesn't see the
 * acknowledge button. onEvidence receives the place cut out of the key, not the key itself.
 */
interface CloseTodoRowProps {
  item: CloseTodo
  canCarry: boolean
  onCarry(): void
  onEvidence(place: string): void
}

/**
 * The evidence button takes the place of the link: an item with an evidence key doesn't show its
 * link even if it has one. The acknowledge button is independent and can stand beside either.
 */
function CloseTodoRow({
  item: { key, text, blocks, ack, link },
  canCarry,
  onCarry,
  onEvidence,
}: CloseTodoRowProps) {
  const { go } = useApp()
  return (
    <li className="flex flex-wrap items-center gap-x-3 gap-y-2 px-4 py-3 text-sm">
      <span
        aria-hidden="true"
        className={`size-2 shrink-0 rounded-full ${blocks ? 'bg-warn' : 'border border-line-strong'}`}
      />
      <span className="min-w-0 grow basis-56">{text}</span>
      <span className="ml-auto flex gap-2">
        {ack && canCarry && (
          <Button variant="outline" size="sm" onClick={onCarry}>
            {translate(ACK_KEYS[ack])}
          </Button>
        )}
        {key.startsWith(EVIDENCE_KEY) ? (
          <Button variant="outline" size="sm" onClick={() => onEvidence(key.slice(EVIDENCE_KEY.length))}>
            Add evidence
          </Button>
        ) : (
          link && (
            <Button variant="ghost" size="sm" onClick={() => go(link.page, link.params)}>
              {translate('close.open')}
            </Button>
          )
        )}
      </span>
    </li>
  )
}
