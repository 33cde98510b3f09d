/*
 * Lets somebody enter a lead they found, checks it on every change and saves it once nothing is
 * missing. The server answers either with the new lead's id, which closes the form and reloads the
 * leads, or with a duplicate, which keeps the form open and shows who is already there. The
 * channel list loads on its own and can be added to from within the form.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDay } from '../../../model/dates'
import type { DuplicateLead } from '../../../model/leads/methods'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { LinkButton } from '../../ui/form/link-button'
import { NativeSelect } from '../../ui/form/native-select'
import { useAddOwnOption } from '../../ui/form/use-add-own-option'
import { useSaving } from '../../ui/form/use-saving'
import { FORM_ENTRY, Input, TextArea } from '../../ui/input'
import { useLeads } from '../data/leads-data'
import { markSeen } from '../data/new-leads'
import { useLeadsNav } from '../data/use-leads-nav'
import { LeadDrawer } from '../kit/lead-drawer'
import { type AddedLead, addLeadProblem, isPhoneOk } from './add-lead-problem'
import type { SheetProps } from './sheet-props'

/** Until the company's own list has come. */
const LEAD_CHANNELS = [
  'Cold call',
  'Referral',
  'Walk-in / event',
  'Facebook group / page',
  'WhatsApp',
  'Other',
]

/** Somebody that a seller found themselves. */
export const AddLeadDialog = ({ open, onClose }: SheetProps) => (
  <LeadDrawer
    open={open}
    onClose={onClose}
    title="Add a lead"
    desc="Someone you found yourself. They count as your lead."
  >
    <AddLeadForm onClose={onClose} />
  </LeadDrawer>
)

/**
 * Keeps the whole entry in one object, so the check, the fields and the save read the same values.
 */
function AddLeadForm({ onClose }: Pick<SheetProps, 'onClose'>) {
  const { me, reload } = useLeads()
  const nav = useLeadsNav()
  // Decides both whether the owner field shows and whether an owner is sent at all.
  const mayAssign = me.admin || me.assigner
  // The owner starts as the user, so a lead stays with whoever enters it unless another is picked.
  const [lead, setLead] = useState<AddedLead>({
    ...{ phone: '', name: '', business: '', channel: '', email: '', page: '', note: '', owner: me.id },
  })
  const [hasMore, setHasMore] = useState(false)
  // The server's answer about a duplicate, shown under the fields until something is edited.
  const [known, setKnown] = useState<DuplicateLead>()
  const { busy, error, save } = useSaving()
  // Worked out anew on each render; an empty string means the lead can be saved, and any other
  // text is shown beside the button.
  const problem = addLeadProblem(lead)

  const change = (fields: Partial<AddedLead>) => {
    // The notice is about the entry as it was sent, so the first edit after it takes it away.
    setKnown(undefined)
    setLead(now => ({ ...now, ...fields }))
  }
  // Gives a text field its value and its handler by name: typing in the one made with
  // entry('phone') calls change with { phone: … }. It's spread last on the inputs, so it wins over
  // props of the same name.
  const entry = (name: keyof AddedLead) => ({
    value: lead[name],
    onChange: (event: { target: { value: string } }) => change({ [name]: event.target.value }),
  })
  // Closes the dialog first, so that it doesn't stay over the profile.
  const openLead = (id: string) => {
    onClose()
    nav.profile(id)
  }

  const submit = () =>
    save(
      () => {
        // Owner is taken out of the rest because it has a condition of its own; phone, name and
        // channel stay in needed and are sent even when empty, as the phone is for a lead with
        // only an email.
        const { email, business, page, note, owner, ...needed } = lead
        // Fields with nothing but spaces are left out of the request. With an email and an empty
        // business, page and note, only email remains; its text goes as typed, since trim serves
        // just the test.
        const optional = Object.entries({ email, business, page, note }).filter(([, text]) => text.trim())
        // An empty owner is still sent by those who may assign, which is how "No owner yet" gets
        // through; for others the key is missing.
        return rpc('leads.add', {
          ...needed,
          ...Object.fromEntries(optional),
          ...(mayAssign && { owner }),
        })
      },
      answer => {
        // A duplicate is a normal answer, not an error. Returning here skips the toast, the
        // closing and the reload, so what was typed stays in the form.
        if ('duplicate' in answer) return setKnown(answer)
        toast.success(`${firstName(lead.name)} is in Leads now.`, {
          action: { label: 'Open', onClick: () => nav.profile(answer.id) },
        })
        // Called before the reload, so the user's own lead is already marked when the fresh list
        // comes.
        markSeen(answer.id)
        onClose()
        // Not awaited: the form is closed by now and needn't wait for the list.
        void reload()
      },
    )

  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={problem !== ''}
      label="Save lead"
      aside={
        <span className="mr-auto self-center text-compact text-muted max-sm:order-last max-sm:mr-0">
          {problem || 'Ready to save'}
        </span>
      }
      onSave={submit}
      onClose={onClose}
    >
      <Field label="Phone">
        <Input
          autoFocus
          type="tel"
          autoComplete="off"
          placeholder="01712-345678"
          aria-invalid={lead.phone.trim() !== '' && !isPhoneOk(lead.phone)}
          className={FORM_ENTRY}
          {...entry('phone')}
        />
      </Field>
      <Field label="Name">
        <Input
          autoComplete="off"
          placeholder="Their name, English or বাংলা"
          className={FORM_ENTRY}
          {...entry('name')}
        />
      </Field>
      <Field optional label="Shop or business">
        <Input
          autoComplete="off"
          placeholder="Rahman Fashion House"
          className={FORM_ENTRY}
          {...entry('business')}
        />
      </Field>
      <div className={mayAssign ? 'grid gap-4 sm:grid-cols-2' : 'contents'}>
        <ChannelField value={lead.channel} onChange={channel => change({ channel })} />
        {mayAssign && (
          <Field label="Whose lead is it?">
            <NativeSelect value={lead.owner} onChange={owner => change({ owner })}>
              {me.team.map(({ id, name, awayUntil }) => (
                <option key={id} value={id}>
                  {id === me.id ? `${name} (you)` : name}
                  {awayUntil && `, on leave until ${shortDay(awayUntil)}`}
                </option>
              ))}
              <option value="">No owner yet</option>
            </NativeSelect>
          </Field>
        )}
      </div>
      {hasMore ? (
        <>
          <Field optional label="Email">
            <Input
              type="email"
              autoComplete="off"
              placeholder="name@shop.com"
              className={FORM_ENTRY}
              {...entry('email')}
            />
          </Field>
          <Field optional label="Facebook page or website">
            <Input
              autoComplete="off"
              placeholder="facebook.com/theirshop"
              className={FORM_ENTRY}
              {...entry('page')}
            />
          </Field>
          <Field optional label="Note">
            <TextArea rows={3} placeholder="What they sell, when to call…" {...entry('note')} />
          </Field>
        </>
      ) : (
        <p className="text-sm">
          <LinkButton onClick={() => setHasMore(true)}>Add email, page or a note</LinkButton>
        </p>
      )}
      {known && <KnownLead known={known} onOpen={openLead} />}
    </DialogForm>
  )
}

interface ChannelFieldProps {
  value: string
  onChange(channel: string): void
}

/**
 * A select whose last option comes from useAddOwnOption, with an editor for a new channel below
 * it.
 */
function ChannelField({ value, onChange }: ChannelFieldProps) {
  const { data, setData } = useLoaded(() => rpc('leads.channels'), [], { live: false })
  // Covers both the wait for the answer and an empty list, so there is something to pick from in
  // either case.
  const channels = data?.length ? data : LEAD_CHANNELS
  // In the select, pick gets the choice first, and onChange runs only when pick returns something
  // falsy; that keeps the entry for adding one's own from being taken as a channel.
  const own = useAddOwnOption({
    what: 'channel',
    add: channel => rpc('leads.channel.add', channel),
    onAdded: ({ list, label }) => {
      // The list is replaced before the new label is chosen, so the select has an option that
      // matches its value.
      setData(list)
      onChange(label)
    },
  })
  return (
    <div>
      <Field label="How did you find them?">
        <NativeSelect value={value} onChange={channel => own.pick(channel) || onChange(channel)}>
          <option value="" disabled>
            Pick one
          </option>
          {channels.map(channel => (
            <option key={channel}>{channel}</option>
          ))}
          {own.option}
        </NativeSelect>
      </Field>
      {own.editor}
    </div>
  )
}

/**
 * The answer may come without an id. Then neither name nor owner is shown and there is no button,
 * only the advice to ask a manager; with an id the lead is named and can be opened.
 */
function KnownLead({ known, onOpen }: { known: DuplicateLead; onOpen(id: string): void }) {
  const { me } = useLeads()
  const { id, name, owner } = known
  // Undefined when the owner isn't in the team list, which then reads "owned by a colleague". An
  // empty owner never gets that far, as the text says "no owner yet".
  const ownerName = owner === me.id ? 'you' : me.team.find(person => person.id === owner)?.name
  return (
    <div role="status" className="rounded-lg bg-warn-soft px-4 py-3 text-sm">
      <b className="font-semibold">Already in Leads:</b>{' '}
      {id
        ? `${name} (${id})${owner ? `, owned by ${ownerName ?? 'a colleague'}` : ', no owner yet'}`
        : 'this person'}
      . Nothing was changed.
      {id ? (
        <Button variant="outline" size="sm" className="mt-2 flex" onClick={() => onOpen(id)}>
          Open it
        </Button>
      ) : (
        ' Ask your manager if you should have it.'
      )}
    </div>
  )
}
