/*
 * The contacts page of Money: a searchable list, pairs that may be the same contact, and those
 * already merged. One acc.parties.list answer feeds all three parts, and searching filters it in
 * the browser. The tab also owns the three dialogs around the list, each driven by its own piece
 * of state. A merge can begin from a suggested pair or from a contact's sheet, and both ways end
 * in the same merging state that opens the merge dialog.
 */
import { ArrowRight, Plus } from 'lucide-react'
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import { type MergedParty, type Party, partyRolesText } from '../../../model/money/party'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { SearchField } from '../../ui/search-field'
import { EmptyState } from '../../ui/states'
import { VirtualList } from '../../ui/virtual-list'
import { useMoneyRights } from '../kit/money-section'
import { ContactEditDialog } from './contact-edit-dialog'
import { ContactSheet } from './contact-sheet'
import { MergeContactDialog } from './merge-contact-dialog'

/**
 * Ids, not names: from is the contact that goes and into the one that stays. The direction
 * matters, since the merge call takes them in this order.
 */
interface Merging {
  from: string
  into: string
}

/** Customers, suppliers, directors and lenders: found, put right, and merged where two are one. */
export function ContactsTab({ contact }: { contact: string | undefined }) {
  // Asked for once when the tab mounts, as the dependency list is empty; typing in the search
  // field sends nothing.
  const { data, error, reload } = useLoaded(() => rpc('acc.parties.list'), [], { seenAs: 'money:parties' })
  // The records right brings the button to add a contact, Finance the Review button on a suggested
  // pair. Without them the lists can still be read and a contact opened.
  const { records, finance } = useMoneyRights()
  const [typed, setTyped] = useState('')
  const [adding, setAdding] = useState(false)
  // The contact prop chooses the sheet that is open at first. Later it is only a starting value:
  // opening and closing go through this state, and a changed prop on a mounted tab does not move
  // it.
  const [shown, setShown] = useState(contact)
  // Undefined keeps the merge dialog closed; setting a pair opens it.
  const [merging, setMerging] = useState<Merging>()
  if (!data) return <NotLoaded error={error} retry={reload} rows={6} label="Loading contacts" />
  // The suggestions show the first six of duplicates, in the order they came. With nine pairs,
  // three stay out of sight until the list that arrives is shorter. Search narrows items alone and
  // leaves duplicates and merged as they are.
  const { items, merged, duplicates } = data
  // Matches any part of a name, ignoring case and outer spaces: typing " TRADE" finds City
  // Traders. Empty text is contained in every name, so an untouched search shows all. The empty
  // state tells the two cases apart by typed: no match for a search, or no contacts at all.
  const found = items.filter(({ name }) => name.toLowerCase().includes(typed.trim().toLowerCase()))
  return (
    <>
      {duplicates.length > 0 && (
        <Section
          title="Possible duplicates"
          info="Pairs that look like one real customer, supplier or person. Nothing merges by itself: Finance reviews each one."
        >
          <ul className="divide-y divide-line rounded-lg border border-line bg-card">
            {duplicates.slice(0, 6).map(({ from, into, reason, likely }) => (
              <li key={from.id} className="flex flex-wrap items-center gap-3 px-4 py-3 text-sm">
                <span className="min-w-0 grow">
                  <Pair from={from.name} into={into.name} />
                  <span className="block text-compact text-muted">{reason}</span>
                </span>
                {likely && <Badge tone="warn">Likely the same</Badge>}
                {finance && (
                  <Button
                    size="sm"
                    variant="outline"
                    onClick={() => setMerging({ from: from.id, into: into.id })}
                  >
                    Review
                  </Button>
                )}
              </li>
            ))}
          </ul>
        </Section>
      )}
      <Section
        title={translate('owed.contacts')}
        info="Customers, suppliers, directors and lenders in Money. Tap one for its balances and history."
        aside={
          records && (
            <Button variant="outline" size="sm" onClick={() => setAdding(true)}>
              <Plus />
              Add contact
            </Button>
          )
        }
      >
        <SearchField label="Find a contact" value={typed} onChange={setTyped} className="mb-3 max-w-none" />
        {found.length ? (
          <div className="overflow-clip rounded-lg border border-line bg-card">
            <VirtualList
              items={found}
              keyOf={({ id }) => id}
              estimate={60}
              divided
              animate={false}
              render={party => <ContactRow party={party} onOpen={() => setShown(party.id)} />}
            />
          </div>
        ) : (
          <EmptyState
            compact
            title={typed ? 'No contact by that name' : 'No contacts yet'}
            body={typed ? undefined : 'Customers, suppliers and directors appear as money is recorded.'}
          />
        )}
      </Section>
      {merged.length > 0 && <Merged merged={merged} onOpen={setShown} />}
      <ContactEditDialog open={adding} onClose={() => setAdding(false)} />
      <ContactSheet
        id={shown}
        onClose={() => setShown(undefined)}
        onMerge={from => {
          // The sheet gives way to the merge dialog; both updates happen in one handler, so React
          // shows them together.
          setShown(undefined)
          // The sheet knows only the contact that is to go, so the one that stays is left for the
          // merge form to ask for. A suggested pair fills in both.
          setMerging({ from, into: '' })
        }}
      />
      <MergeContactDialog start={merging} parties={items} onClose={() => setMerging(undefined)} />
    </>
  )
}

/**
 * The whole row is one button, so a tap anywhere opens the sheet. The name goes through
 * OutsideText, while the roles line is built from the model's own labels.
 */
const ContactRow = ({ party, onOpen }: { party: Party; onOpen(): void }) => (
  <button
    type="button"
    onClick={onOpen}
    className="flex w-full items-center gap-3 px-4 py-3 text-left text-sm hover:bg-hover"
  >
    <span className="min-w-0 grow">
      <OutsideText className="block truncate">{party.name}</OutsideText>
      <span className="block text-compact text-muted">{partyRolesText(party)}</span>
    </span>
    {party.related && <Badge>Related party</Badge>}
  </button>
)

/**
 * Used for suggestions and for finished merges alike, always with the contact that goes on the
 * left. The arrow carries the label into, so the direction is also read aloud.
 */
const Pair = ({ from, into }: { from: string; into: string }) => (
  <span className="flex flex-wrap items-center gap-1.5">
    {from}
    <ArrowRight className="size-3.5 text-muted" aria-label="into" />
    {into}
  </span>
)

/**
 * Merged contacts remain reachable: a row opens the same sheet as the main list, by the merged
 * contact's own id, and that is where Finance can unmerge it.
 */
const Merged = ({ merged, onOpen }: { merged: MergedParty[]; onOpen(id: string): void }) => (
  <Section
    title="Merged"
    info="Each counts under the contact it was merged into. Its own entries are unchanged."
  >
    <ul className="divide-y divide-line rounded-lg border border-line bg-card">
      {merged.map(({ id, name, merged_into_name, merged_at, merged_by, merge_reason }) => (
        <li key={id}>
          <button
            type="button"
            onClick={() => onOpen(id)}
            className="w-full px-4 py-3 text-left text-sm hover:bg-hover"
          >
            <Pair from={name} into={merged_into_name} />
            <span className="block text-compact text-muted">
              {shortDate(merged_at)} by {merged_by}: {merge_reason}
            </span>
          </button>
        </li>
      ))}
    </ul>
  </Section>
)
