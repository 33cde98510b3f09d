/*
 * Shows the shares that stand and those that were voided, with the ways to take a line back. The
 * section builds one list from the book's view and decides for each row whether it can be removed;
 * the row decides whether voiding is offered. Removal hides a line through the ids in `gone` and
 * can be undone, while voiding goes through `useVoidAllotment`. Share money not yet allotted
 * follows below the list.
 */
import { Ellipsis, X } from 'lucide-react'
import { useState } from 'react'
import type { BookHolding } from '../../../model/secretarial/book'
import { haveSharesMoved } from '../../../model/secretarial/book-view'
import { groupIN, paperDate } from '../../../model/secretarial/phrases'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { Card, MetaLine, Row, Section } from '../../ui/layout'
import { ICON_BUTTON } from '../../ui/toolbar'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { VirtualList } from '../../ui/virtual-list'
import { useBook } from '../use-book'
import { useVoidAllotment } from '../use-void-allotment'
import { EmptyLine } from './empty-line'
import { PersonLink } from './person-link'
import { RecordHoldingSheet } from './record-holding-sheet'
import { SectionButton } from './section-button'

/** The shares as they stood when the book began here. Once some have moved, only decisions move them. */
export function ShareholdersSection() {
  const { view } = useBook()
  const [isRecording, setRecording] = useState(false)
  const { gone, hide, show } = useHiddenSet()
  // The two belong together: `voidDialog` must stay in the output below for the hook's dialog to
  // appear.
  const { voidAllotment, voidDialog } = useVoidAllotment()
  const { shares } = view.b
  // Once true, it takes away the button for recording, changes the text above the list and stops
  // opening holdings from being removed.
  const hasMoved = haveSharesMoved(shares)
  // Standing lines come first and voided ones last. If A, B and C stand, B has just been removed
  // and D is voided, the list is A, C, D; undoing takes B out of `gone` and puts it back in its
  // place. The empty line looks at `view.members` instead, so it can appear above voided lines.
  const lines = [...view.standing.filter(({ id }) => !gone.has(id)), ...shares.filter(({ voided }) => voided)]
  const remove = useHoldingRemoval({ hide, show })
  return (
    <Section
      title="Shareholders"
      aside={!hasMoved && <SectionButton onClick={() => setRecording(true)}>Record a holding</SectionButton>}
    >
      <p className="mb-3 text-muted text-sm">
        {hasMoved
          ? 'Shares now move only by allotment or transfer (Start › Common decisions).'
          : 'The shares held today, as in your paper register or the subscribers to the Memorandum. Certificate and share numbers fill in if you leave them blank.'}
      </p>
      {!view.members.length && <EmptyLine>No shareholders recorded yet.</EmptyLine>}
      {lines.length > 0 && (
        <Card className="mt-3">
          <VirtualList
            divided
            animate={false}
            items={lines}
            keyOf={({ id }) => id}
            render={line =>
              line.voided ? (
                <VoidedLine line={line} />
              ) : (
                <HoldingRow
                  line={line}
                  onRemove={
                    line.kind === 'opening' && !line.subscriber && !hasMoved ? () => remove(line) : undefined
                  }
                  onVoid={() => voidAllotment(line)}
                />
              )
            }
          />
        </Card>
      )}
      <ShareMoney />
      <RecordHoldingSheet open={isRecording} onClose={() => setRecording(false)} />
      {voidDialog}
    </Section>
  )
}

/**
 * Takes `hide` and `show` from the section and makes no hidden set of its own, because the
 * section's list has to filter by the very same ids.
 */
function useHoldingRemoval({ hide, show }: Record<'hide' | 'show', (id: string) => void>) {
  const { reload } = useBook()
  return ({ id, shares }: BookHolding) =>
    undoToast({
      done: `Holding of ${groupIN(shares)} shares removed`,
      hide: () => hide(id),
      restore: () => show(id),
      // Only this step reaches the server; hiding and restoring change nothing but the screen.
      run: () => rpc('cosec.setup.holdingRemove', id),
      onDone: reload,
    })
}

interface HoldingRowProps {
  line: BookHolding
  /**
   * Undefined leaves the remove button out. The section passes a function just for an opening
   * holding that isn't a subscriber's, while no shares have moved.
   */
  onRemove: (() => void) | undefined
  onVoid(): void
}

function HoldingRow({ line, onRemove, onVoid }: HoldingRowProps) {
  const { user } = useApp()
  // Removing and voiding don't meet on one row: removing needs kind 'opening' and no subscriber,
  // voiding needs a subscriber or kind 'allot'. A line of another kind gets neither, unless it's a
  // subscriber's. Voiding is also offered to owners alone.
  const { certNo, subscriber, money, kind } = line
  return (
    <Row data-item="">
      <div className="min-w-0 grow">
        <PersonLink id={line.holderId} />
        <MetaLine
          className="num"
          items={[
            sharesText(line),
            `certificate ${certNo}`,
            subscriber && `subscriber at incorporation, money ${money === 'due' ? 'due' : 'received'}`,
          ]}
        />
      </div>
      {onRemove && (
        <button
          type="button"
          aria-label="Remove"
          data-focus={line.id}
          className={ICON_BUTTON}
          onClick={onRemove}
        >
          <X aria-hidden="true" />
        </button>
      )}
      {user.role === 'owner' && (subscriber || kind === 'allot') && <VoidMenu line={line} onVoid={onVoid} />}
    </Row>
  )
}

/**
 * The trigger is a bare icon, so its label names the holder to tell the rows apart. A subscriber's
 * line is called a holding, any other an allotment.
 */
function VoidMenu({ line, onVoid }: { line: BookHolding; onVoid(): void }) {
  const { view } = useBook()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`More for ${view.name(line.holderId)}`} className={ICON_BUTTON}>
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem className="text-bad" onSelect={onVoid}>
          {line.subscriber ? 'Void this holding…' : 'Void this allotment…'}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * The name is plain text here, not a `PersonLink`, so a voided line doesn't open the holder's
 * entry. Without a reason the last item is just "Void".
 */
function VoidedLine({ line }: { line: BookHolding }) {
  const { view } = useBook()
  const { certNo, voidReason } = line
  return (
    <Row className="block text-muted">
      <p className="text-sm line-through">{view.name(line.holderId)}</p>
      <MetaLine
        className="num"
        items={[
          <s key="shares">{sharesText(line)}</s>,
          `certificate ${certNo} cancelled`,
          voidReason ? `Void: ${voidReason}` : 'Void',
        ]}
      />
    </Row>
  )
}

/**
 * Shared by standing and voided lines so that both read alike: 500 shares numbered from 1 to 500
 * give "500 shares · nos. 1 to 500".
 */
const sharesText = ({ shares, from, to }: BookHolding) =>
  `${groupIN(shares)} shares · nos. ${groupIN(from)} to ${groupIN(to)}`

/** What came in for shares that nobody has been allotted yet. */
function ShareMoney() {
  // A book without `applications` counts as having none, and the whole block, heading included, is
  // left out. In each entry the date received is added only when there is one.
  const { applications = [] } = useBook().view.b
  if (!applications.length) return null
  return (
    <div className="mt-4 rounded-lg bg-surface px-4 py-3.5 text-sm">
      <h3 className="font-medium">Share money received, not yet allotted</h3>
      <p className="text-compact text-muted">
        From Money. Allot the shares (Start › Common decisions › Allot shares, money "received") and it
        becomes share capital.
      </p>
      <ul className="mt-2 grid gap-1">
        {applications.map(({ id, name, amount, receivedOn }) => (
          <li key={id} className="num">
            {name} · Tk {groupIN(amount)}
            {receivedOn && ` · received ${paperDate(receivedOn)}`}
          </li>
        ))}
      </ul>
    </div>
  )
}
