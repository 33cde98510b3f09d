/*
 * Shows who holds office now, one row per holder with a chip for each office, and lets offices be
 * recorded or removed by hand. Offices without an end date are grouped by holder, then each row
 * works out its own name, earliest start and order of chips. Recording goes through
 * `RecordOfficeSheet` and removing through an undo toast; both are given the book's `reload` to
 * finish with. An office that came from a decision gets no remove button.
 */
import { X } from 'lucide-react'
import { useState } from 'react'
import { groupBy } from '../../../model/group-by'
import { type BookOffice, OFFICE_ROLE_LABELS, OFFICE_ROLE_ORDER } from '../../../model/secretarial/book'
import { paperDate } from '../../../model/secretarial/phrases'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { Card, MetaLine, Row, Section } from '../../ui/layout'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import { RecordOfficeSheet } from '../book/record-office-sheet'
import { useBook } from '../use-book'
import { EmptyLine } from './empty-line'
import { PersonLink } from './person-link'
import { SectionButton } from './section-button'

/** Who held office before the book began here; later changes are decided. */
export function OfficersSection() {
  const { view, reload, putPerson } = useBook()
  // Doubles as the open state: the button fills in a director from the date of incorporation with
  // the holder left blank, and undefined closes the sheet.
  const [start, setStart] = useState<Pick<BookOffice, 'holderId' | 'role' | 'from'>>()
  const { offices } = view.b
  // Two current offices of one holder make one row with two chips. Ended offices are left out here
  // but still count for the empty line, which looks at `offices` as a whole.
  const held = groupBy(
    offices.filter(({ to }) => !to),
    ({ holderId }) => holderId,
  )
  return (
    <Section
      title="Directors and officers"
      aside={
        <SectionButton
          onClick={() => setStart({ holderId: '', role: 'director', from: view.co.incorporated })}
        >
          Record an office
        </SectionButton>
      }
    >
      <p className="mb-3 text-muted text-sm">
        Record who holds office today. Changes after this go through a decision, so the register shows where
        each came from.
      </p>
      {!offices.length && <EmptyLine>No directors recorded yet.</EmptyLine>}
      {held.size > 0 && (
        <Card>
          {[...held].map(([holder, own]) => (
            <OfficeHolderRow key={holder} holder={holder} offices={own} />
          ))}
        </Card>
      )}
      <DialogFor value={start}>
        {(shown, open) => (
          <RecordOfficeSheet
            view={view}
            start={shown}
            open={open}
            onClose={() => setStart(undefined)}
            onPerson={putPerson}
            onDone={reload}
          />
        )}
      </DialogFor>
    </Section>
  )
}

function OfficeHolderRow({ holder, offices }: { holder: string; offices: BookOffice[] }) {
  const { view, reload } = useBook()
  const { gone, hide, show } = useHiddenSet()
  const name = view.name(holder)
  // Blank dates are dropped first, as an empty string would sort ahead of the others. The sort
  // compares text, so "2019-03-01" comes before "2021-07-15". With no date left, `since` is
  // undefined and the row leaves it out.
  const since = offices
    .map(({ from }) => from)
    .filter(Boolean)
    .sort()[0]
  const remove = ({ id, role }: BookOffice) =>
    undoToast({
      done: `${OFFICE_ROLE_LABELS[role]} removed for ${name}`,
      // Hiding only adds the id to `gone`, which takes the chip out of the list. The row itself
      // stays, even without chips, because `offices` doesn't change until the book is loaded
      // again.
      hide: () => hide(id),
      restore: () => show(id),
      run: () => rpc('cosec.setup.officeRemove', id),
      onDone: reload,
    })
  return (
    <Row className="flex-wrap gap-y-2">
      <div className="min-w-0 grow basis-56">
        <PersonLink id={holder} />
        <MetaLine items={[since && `Since ${paperDate(since)}`, offices.some(isDecided) && 'by decision']} />
      </div>
      <ul className="flex flex-wrap gap-1.5">
        {offices
          .filter(({ id }) => !gone.has(id))
          .sort((one, other) => rank(one) - rank(other))
          .map(office => (
            <li key={office.id} data-item="">
              <OfficeChip office={office} onRemove={() => remove(office)} />
            </li>
          ))}
      </ul>
    </Row>
  )
}

const isDecided = ({ fromEvent }: BookOffice) => Boolean(fromEvent)
/**
 * A lower position in `OFFICE_ROLE_ORDER` comes first. A role missing from that list would get -1
 * and land ahead of the rest.
 */
const rank = ({ role }: BookOffice) => OFFICE_ROLE_ORDER.indexOf(role)

/** What a decision gave, only another one takes away. */
function OfficeChip({ office, onRemove }: { office: BookOffice; onRemove(): void }) {
  const label = OFFICE_ROLE_LABELS[office.role]
  return (
    <span className="inline-flex h-7 items-center gap-1 rounded-full bg-surface px-3 text-compact">
      {label}
      {!isDecided(office) && (
        <button
          type="button"
          aria-label={`Remove ${label}`}
          data-focus={office.id}
          onClick={onRemove}
          className="hit -mr-1.5 grid size-5 place-items-center rounded-full text-muted transition-colors hover:bg-line hover:text-foreground"
        >
          <X aria-hidden="true" className="size-3.5" />
        </button>
      )}
    </span>
  )
}
