/*
 * Shows one contact in a side sheet, with its balances, the contacts merged into it and its
 * history, and starts the changes that can be made to it. The sheet loads the detail by id; the
 * footer buttons then open one overlay at a time for editing, removing or unmerging. Merging is
 * different: it is passed up to the parent, which owns that dialog. The balance list is exported
 * because the merge preview shows balances in the same way.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { type PartyBalance, type PartyDetail, partyRolesText } from '../../../model/money/party'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { ReasonForm } from '../../ui/form/reason-form'
import { NotLoaded } from '../../ui/not-loaded'
import { PartyKeyForm } from '../bank/party-key-form'
import { MoneyAmount } from '../kit/money-amount'
import { useMoneyRights } from '../kit/money-section'
import { ContactEditDialog } from './contact-edit-dialog'

/**
 * An undefined id means no contact is to be shown. DialogFor turns it into the shown id and the
 * open flag that the inner sheet works with.
 */
interface ContactSheetProps {
  id: string | undefined
  onClose(): void
  onMerge(id: string): void
}

/** A contact with its balances and history. */
export const ContactSheet = ({ id, ...props }: ContactSheetProps) => (
  <DialogFor value={id}>{(shown, open) => <Sheet {...props} id={shown} open={open} />}</DialogFor>
)

/**
 * Merging is absent on purpose of the flow: it goes out through onMerge and not through an overlay
 * of this sheet.
 */
type Overlay = 'edit' | 'remove' | 'unmerge'

/**
 * Holds the loaded detail and which overlay is open. The overlays use the party's name in their
 * titles, and that is settled by order: only the footer opens them, and the footer exists only
 * once data has loaded.
 */
function Sheet({
  id,
  open,
  onClose,
  onMerge,
}: Omit<ContactSheetProps, 'id'> & { id: string; open: boolean }) {
  // Loads again for another id. Until there is data the title falls back to Contact, and the body
  // shows the loading or error state with a retry.
  const { data, error, reload } = useLoaded(() => rpc('acc.party.get', id), [id])
  // One value for all three overlays, so two of them can never be open together.
  const [overlay, setOverlay] = useState<Overlay>()
  // Closes the overlay and leaves the sheet up. Cancelling any of the three, or finishing an edit,
  // ends here; a finished removal or unmerge calls onClose and takes the whole sheet away.
  const close = () => setOverlay(undefined)
  const party = data?.party
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      title={party?.name ?? 'Contact'}
      desc={
        party &&
        partyRolesText(party) +
          (party.related ? ` · related party${party.relation && ` (${party.relation})`}` : '')
      }
      footer={data && <Actions detail={data} onOpen={setOverlay} onMerge={() => onMerge(id)} />}
    >
      {data ? <Detail detail={data} /> : <NotLoaded error={error} retry={reload} rows={5} compact />}
      {party && <ContactEditDialog party={party} open={overlay === 'edit'} onClose={close} />}
      <FormModal
        open={overlay === 'remove'}
        onClose={close}
        title={`Remove ${party?.name}?`}
        desc="Nothing is posted to this contact, so it can go. It leaves Money's lists; the record stays with who removed it, when and why."
      >
        <ReasonForm
          placeholder="e.g. Made by mistake"
          label="Remove"
          destructive
          maxLength={300}
          run={reason => rpc('acc.party.remove', id, reason)}
          onDone={() => {
            // The contact just left the lists, so the sheet about it closes along with the
            // overlay.
            toast.success('Removed')
            onClose()
          }}
          onClose={close}
        />
      </FormModal>
      <FormModal
        open={overlay === 'unmerge'}
        onClose={close}
        title={`Unmerge ${party?.name}`}
        desc={`${party?.name} stands on its own again with its own entries, and ${party?.merged_into_name} gives back the roles and links the merge added.`}
      >
        <ReasonForm
          placeholder="They are two different customers"
          label="Unmerge"
          maxLength={300}
          run={reason => rpc('acc.party.unmerge', id, reason)}
          onDone={() => {
            // Closes the sheet too, since the detail it shows was loaded while the contact was
            // still merged.
            toast.success(`${party?.name} stands on its own again`)
            onClose()
          }}
          onClose={close}
        />
      </FormModal>
    </PanelSheet>
  )
}

/**
 * The parent's onMerge is already bound to the contact's id, so this one takes no argument.
 */
interface ActionsProps {
  detail: PartyDetail
  onOpen(overlay: Overlay): void
  onMerge(): void
}

/**
 * Which buttons appear depends on rights and on the state of the contact. Removing needs the
 * server's removable flag and a contact that is not merged. Finance sees one button with two
 * meanings: Merge into for a contact that stands alone, Unmerge for a merged one.
 */
function Actions({ detail: { party, removable }, onOpen, onMerge }: ActionsProps) {
  const { records, finance } = useMoneyRights()
  // A merged contact offers neither Edit nor Remove; unmerging comes first.
  const isMerged = Boolean(party.merged_into)
  // The records right comes before the rest: without it not even the Finance button shows.
  if (!records) return null
  return (
    <div className="flex w-full flex-wrap justify-end gap-2">
      {removable && !isMerged && (
        <Button variant="ghost" className="mr-auto text-bad" onClick={() => onOpen('remove')}>
          Remove contact
        </Button>
      )}
      {finance && (
        <Button variant="outline" onClick={() => (isMerged ? onOpen('unmerge') : onMerge())}>
          {isMerged ? 'Unmerge' : 'Merge into…'}
        </Button>
      )}
      {!isMerged && <Button onClick={() => onOpen('edit')}>Edit</Button>}
    </div>
  )
}

/**
 * For a merged contact it opens with where it went, when, by whom and why. For one that took
 * others in, the balance heading says they are included and a list names them. History rows are
 * keyed by position, because the entries carry no id.
 */
function Detail({ detail: { party, balances, merged, history } }: { detail: PartyDetail }) {
  // The key form needs Finance and a contact that has not been merged into another.
  const { finance } = useMoneyRights()
  return (
    <div data-vexo-money="" className="grid gap-6 pt-5">
      {party.merged_into && (
        <p className="text-sm">
          Merged into {party.merged_into_name} on {shortDate(party.merged_at)} by {party.merged_by}:{' '}
          {party.merge_reason}. Its entries count there.
        </p>
      )}
      <section>
        <h3 className="mb-2 font-semibold text-sm">
          Balances{merged.length > 0 && ' (with the contacts merged into it)'}
        </h3>
        <PartyBalanceList balances={balances} />
      </section>
      {merged.length > 0 && (
        <section>
          <h3 className="mb-2 font-semibold text-sm">Merged into this one</h3>
          <ul className="grid gap-1 text-sm">
            {merged.map(({ id, name, merged_at }) => (
              <li key={id}>
                {name} <span className="text-muted">· {shortDate(merged_at)}</span>
              </li>
            ))}
          </ul>
        </section>
      )}
      {finance && !party.merged_into && <PartyKeyForm party={party} />}
      <section>
        <h3 className="mb-2 font-semibold text-sm">History</h3>
        <ul className="grid gap-2 text-sm">
          {history.map(({ what, at, by }, place) => (
            <li key={place}>
              {what}
              <span className="text-muted">
                {' '}
                · {shortDate(at)}, {by}
              </span>
            </li>
          ))}
        </ul>
      </section>
    </div>
  )
}

/** What they owe stands as it is; what the company owes them is less than nothing. */
export function PartyBalanceList({ balances }: { balances: PartyBalance[] }) {
  // Covers an empty list only. A row whose net_p is 0 would still be drawn, as nothing here
  // filters by amount.
  if (!balances.length) return <p className="text-muted text-sm">Nothing owed either way</p>
  return (
    <ul className="divide-y divide-line rounded-lg border border-line">
      {balances.map(({ code, label, net_p }) => (
        <li key={code} className="flex flex-wrap gap-x-3 px-3 py-2 text-sm">
          <span className="min-w-0">
            <span className="text-muted">{code}</span> {label}
          </span>
          <MoneyAmount p={net_p} tone className="ml-auto" />
        </li>
      ))}
    </ul>
  )
}
