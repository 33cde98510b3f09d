/*
 * Takes somebody through closing their own account: it loads what deletion would mean for them,
 * collects the confirmation, sends the request and shows the receipt. The loaded info chooses
 * between an error, a note that a request is already pending, and the form. The state from
 * useDeleteAccount sits above the form, so that the receipt can replace the whole page once a due
 * date arrives. Signing out on this device waits until the reader closes the receipt.
 */
import { Trash2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { letterDate } from '../../../model/letters/letter-texts'
import {
  DELETE_WORD,
  type DeletionInfo,
  isDeleteWord,
  LONGEST_DELETE_REASON,
} from '../../../model/people/account-deletion'
import { useAuth } from '../../core/auth'
import { errorString } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { Input, TextArea } from '../../ui/input'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { Spinner } from '../../ui/spinner'
import { useDeleteAccount } from './use-delete-account'

/** Somebody closes their own account, knowing what happens; `back` leads away from it as long as they haven't. */
export function DeleteAccount({ back }: { back: ReactNode }) {
  const { data, error } = useLoaded(() => rpc('account.delete.info'), [], { live: false })
  // The due date stays here to switch the page; busy, error and send go on to the form.
  const { due, ...request } = useDeleteAccount()
  // Checked before anything that was loaded, so the receipt wins over the form. It also leaves out
  // the back button, since there is no way back after the request.
  if (due)
    return (
      <Page width="form">
        <h1 className="mb-6 font-semibold text-2xl tracking-[-0.02em]">Delete my account</h1>
        <Accepted due={due} />
      </Page>
    )
  // Data takes precedence over an error, so a message shows only when nothing was loaded. An empty
  // pending means no request is open and leads to the form; a date there replaces the form, so a
  // second request can't be made.
  return (
    <Page width="form">
      {back}
      <PageHeader title="Delete my account" />
      {!data && !error && <Spinner />}
      {!data && error && <p className="text-bad text-sm">{errorString(error)}</p>}
      {data?.pending && (
        <p>
          You've already asked. Your details will be erased by <strong>{letterDate(data.pending)}</strong>.
        </p>
      )}
      {data && !data.pending && <DeleteForm info={data} {...request} />}
    </Page>
  )
}

/**
 * The receipt. It has the role status, so screen readers can announce it, and its button takes the
 * focus because the form that had it is gone. Pressing Close is what signs out here; doing so
 * earlier could take the receipt away before it was read.
 */
function Accepted({ due }: { due: string }) {
  const auth = useAuth()
  return (
    <div role="status" className="grid justify-items-start gap-3">
      <p className="font-medium">Your request is in, and your sign-in is now closed.</p>
      <p>
        Your personal details will be erased by <strong>{letterDate(due)}</strong>. We've emailed you a
        receipt, and we'll email again when it's done.
      </p>
      <Button className="mt-2" autoFocus onClick={() => auth?.signOut()}>
        Close
      </Button>
    </div>
  )
}

/**
 * Derived from the hook's return type, so a change there shows up here as a type error. The due
 * date is left out because the form is not rendered once there is one.
 */
interface DeleteFormProps extends Omit<ReturnType<typeof useDeleteAccount>, 'due'> {
  info: DeletionInfo
}

/**
 * Holds the typed word, the reason and the chosen founder until they are sent. These values live
 * only in this component and are lost when it unmounts.
 */
function DeleteForm({ info, busy, error, send }: DeleteFormProps) {
  const [confirm, setConfirm] = useState('')
  const [reason, setReason] = useState('')
  // An empty string means that nobody was chosen yet.
  const [founder, setFounder] = useState('')
  const company = useAuth()?.boot?.company
  // Two conditions: the typed word must pass, and if info.heirs is given, one of them must be
  // picked. With heirs and no choice, even a correct word leaves the button disabled; without
  // heirs the empty founder is fine.
  const isReady = isDeleteWord(confirm) && Boolean(founder || !info.heirs)
  // The text adapts to the person: the company is named only when the session has one, and
  // Boolean() around otherCompanies keeps a falsy value such as 0 from being printed. The worksOn
  // paragraph and the founder field appear only when the info calls for them. The data-tour values
  // here are the targets of the deletion tour.
  return (
    <form
      className="grid gap-5"
      onSubmit={event => {
        // Keeps the browser from submitting the form itself, which would reload the page and lose
        // the state.
        event.preventDefault()
        // Asks isReady again, so sending doesn't rest on the disabled button alone. The word goes
        // out as typed, and founder is added only when one was chosen, so the key is absent
        // otherwise and not an empty string.
        if (isReady) send({ confirm, reason, ...(founder && { founder }) })
      }}
    >
      <p>
        This deletes your VexoKX account ({info.email}){company && ` at ${company.name}`} for good.
        {Boolean(company?.otherCompanies) && ' Your accounts in other companies stay.'} Here's exactly what
        happens:
      </p>
      <WhatHappens {...info} />
      {info.worksOn && (
        <p>
          Your job and your pay go on as before. Your company keeps your TIN and your bank or wallet for that,
          until you have left and it owes you nothing more.
        </p>
      )}
      {info.heirs && (
        <Field
          label="Who is the founder after you?"
          hint="The one owner whom nobody else can demote or switch off. It counts at once."
        >
          <FormSelect
            value={founder}
            onChange={setFounder}
            options={info.heirs.map(({ id, name }) => [id, name] as const)}
          />
        </Field>
      )}
      <div data-tour="del-why">
        <Field label="Why are you leaving?" optional>
          <TextArea
            rows={2}
            maxLength={LONGEST_DELETE_REASON}
            value={reason}
            onChange={event => setReason(event.target.value)}
          />
        </Field>
      </div>
      <div data-tour="del-word">
        <Field label={`Type ${DELETE_WORD} to confirm`}>
          <Input
            autoCapitalize="characters"
            autoComplete="off"
            spellCheck={false}
            value={confirm}
            onChange={event => setConfirm(event.target.value)}
          />
        </Field>
      </div>
      <FormError error={error} />
      <Button
        type="submit"
        variant="destructive"
        data-tour="del-go"
        className="justify-self-start"
        disabled={busy || !isReady}
      >
        {busy ? <Spinner /> : <Trash2 />}
        Delete my account
      </Button>
    </form>
  )
}

/**
 * Lists the consequences in order of time: at once, within the given number of days, and what
 * remains. The warning for a sole owner has two versions: with writeTo set, nobody else can be
 * made an owner, so it names whom to write to; without it, it asks to appoint another owner first.
 * Both end in a semicolon because the sentence after them completes them.
 */
const WhatHappens = ({ days, soleOwner, writeTo }: DeletionInfo) => (
  <ul data-tour="del-what" className="grid list-disc gap-3 pl-5 marker:text-faint">
    <Fact lead="Straight away:">
      your sign-in closes on every device, and your company's owners and People admins are told.
    </Fact>
    <Fact lead={`Within ${days} days:`}>
      your name, email, job title, photo and access are removed, and your private details (NID and its scans,
      TIN, date of birth, family, bank or wallet) erased, with your sessions and notification devices. We
      email you when it's done.
    </Fact>
    <Fact lead="What stays:">
      records your company keeps about you (payroll and tax, attendance, leave, compliance, documents,
      messages you sent, Vexo conversations) stay with the company until it deletes them.
    </Fact>
    {soleOwner && (
      <Fact lead="You're your company's only owner." warns>
        {writeTo
          ? `Nobody else can be made one now. Write to ${writeTo} first if the company should carry on using VexoKX, or be deleted with all it holds;`
          : 'Make someone else an owner first if the company should carry on using VexoKX;'}{' '}
        Belvane will contact your company otherwise.
      </Fact>
    )}
  </ul>
)

/**
 * One list item with a bold lead; warns colours the whole item, not just the lead.
 */
const Fact = ({ lead, warns = false, children }: { lead: string; warns?: boolean; children: ReactNode }) => (
  <li className={warns ? 'text-warn' : undefined}>
    <strong>{lead}</strong> {children}
  </li>
)
