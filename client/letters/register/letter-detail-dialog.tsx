/*
 * Shows one issued letter and the things that can be done with it: open the PDF, issue it again,
 * or withdraw it. The dialog has two faces, the facts and the withdrawal form, and a local flag
 * switches between them. It changes nothing in the register itself; after a withdrawal it tells
 * the parent to reload and then closes. Issuing again closes it too, and hands a preset to the
 * parent's composer.
 */
import { ExternalLink } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { outranks } from '../../../model/access'
import type { RegisterEntry } from '../../../model/letters/sending'
import { firstName } from '../../../model/names'
import { useApp } from '../../core/app-context'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { copyText } from '../../ui/copy-field'
import { DialogFooter } from '../../ui/dialog'
import { DetailList } from '../../ui/form/detail-list'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { ICON_BUTTON } from '../../ui/toolbar'
import type { LetterPreset } from '../composer/letter-preset'
import { writtenDay } from '../day-of'
import { SIGNATURE_STATES } from '../signature-state'
import { WithdrawForm } from './withdraw-form'

interface LetterDetailDialogProps {
  entry: RegisterEntry
  open: boolean
  onClose(): void
  /**
   * Called after a withdrawal, so that the parent can reload its list.
   */
  onChanged(): void
  onIssueAgain(preset: LetterPreset): void
}

/** A letter that was issued to one person. */
export function LetterDetailDialog(props: LetterDetailDialogProps) {
  const { entry, open, onClose, onChanged, onIssueAgain } = props
  // An entry may lack a person, since the type also covers sent files. The empty defaults only
  // satisfy the types here, as the register opens this dialog just for entries with a personId.
  const { id, ref, kind, kindName, personId = '', person = '', answers } = entry
  // These decide the withdrawal right below. An admin looking at a letter issued to themselves
  // gets no Withdraw button, while an owner does even on their own letter.
  const { user, role } = useApp()
  // Also serves as the modal's guard, which is therefore on only while the withdrawal form is
  // showing. Keeping the letter sets it back and returns to the facts.
  const [isWithdrawing, setWithdrawing] = useState(false)
  const { busy, step } = useStep()
  // nobody but an owner decides on themselves
  const canWithdraw = outranks(role, 'admin') && (role === 'owner' || personId !== user.id)
  return (
    <FormModal open={open} onClose={onClose} wide guard={isWithdrawing} title={kindName} desc={ref}>
      {isWithdrawing ? (
        <WithdrawForm
          reference={ref}
          placeholder="Issued with the wrong leave dates; replaced by a new letter."
          onKeep={() => setWithdrawing(false)}
          onWithdrawn={() => {
            toast.success(
              `${ref} withdrawn. ${firstName(person)} is told, its QR check says so, and it's kept in Documents › Withdrawn.`,
            )
            // Reached from the form's onWithdrawn. The reload is started without being awaited, so
            // the dialog closes straight away.
            onChanged()
            onClose()
          }}
        >
          Withdrawing marks this letter as no longer standing. {firstName(person)} is told why. Anyone who
          checks its QR code sees only that it was withdrawn, and when. It leaves this list and is kept,
          read-only, in Documents › Withdrawn.
        </WithdrawForm>
      ) : (
        <>
          <Facts entry={entry} />
          <DialogFooter>
            {canWithdraw && (
              <Button variant="ghost" className="text-bad sm:mr-auto" onClick={() => setWithdrawing(true)}>
                Withdraw
              </Button>
            )}
            <Button
              variant="outline"
              onClick={() => {
                // This dialog closes before the composer is given its preset, so the two aren't
                // left open over each other.
                onClose()
                // The entry's kind serves as the template key. The former answers are passed along
                // to start from; if the entry has none, the property is left out.
                onIssueAgain({ template: kind, personIds: [personId], ...(answers && { answers }) })
              }}
            >
              Issue again
            </Button>
            <Button
              disabled={Boolean(busy)}
              onClick={() => step('open', async () => openFileData(await rpc('docs.open', id, personId)))}
            >
              Open PDF
            </Button>
          </DialogFooter>
        </>
      )}
    </FormModal>
  )
}

function Facts({ entry }: { entry: RegisterEntry }) {
  const { personId, person = '', staffId, at, by, signedBy, acked, seen, signature, verify } = entry
  // Confirming says more than opening, so its date wins: a letter opened on Monday and confirmed
  // on Tuesday shows only Tuesday's confirmation.
  const read = acked
    ? `Confirmed ${writtenDay(acked)}`
    : seen
      ? `Opened ${writtenDay(seen)}`
      : 'Not opened yet'
  // Rows are pairs of label and value, with an optional third part for a button. A row that may be
  // missing is spread from an array of one or none, so it leaves no empty line. The signature row
  // can appear without its Open button, when the signature has no id. The check link is shown
  // without its leading http or https to save room, while the button receives the full address.
  return (
    <DetailList
      rows={[
        [
          'Issued to',
          <span key="person" className="flex items-center gap-2">
            <Avatar id={personId} name={person} size={24} />
            {[person, staffId].filter(Boolean).join(' · ')}
          </span>,
        ],
        ['Issued', `${writtenDay(at)} by ${by}`],
        ...(signedBy ? [['Signed by', signedBy] as [string, string]] : []),
        ['Read', read],
        ...(signature
          ? [
              [
                'Their signature',
                SIGNATURE_STATES[signature.status],
                signature.id && <OpenSignature key="signature" id={signature.id} />,
              ] as [string, string, React.ReactNode],
            ]
          : []),
        ...(verify
          ? [
              ['Check link', verify.replace(/^https?:\/\//, ''), <CheckLink key="link" link={verify} />] as [
                string,
                string,
                React.ReactNode,
              ],
            ]
          : []),
      ]}
    />
  )
}

function OpenSignature({ id }: { id: string }) {
  // Leads to the same sign page that the inbox uses, with the signature's id rather than the
  // letter's.
  const { go } = useApp()
  return (
    <Button variant="ghost" size="sm" className="-my-1.5" onClick={() => go('sign', { id })}>
      Open
    </Button>
  )
}

/**
 * Offers the full link for copying and for opening in a new tab. The noopener setting keeps the
 * opened page from reaching back to this window. As the anchor holds only an icon, its aria-label
 * is what a screen reader announces.
 */
function CheckLink({ link }: { link: string }) {
  return (
    <span className="-my-1.5 flex items-center">
      <Button variant="ghost" size="sm" onClick={() => copyText(link, 'Check link')}>
        Copy
      </Button>
      <a
        href={link}
        target="_blank"
        rel="noopener noreferrer"
        aria-label="Open the check page"
        className={ICON_BUTTON}
      >
        <ExternalLink />
      </a>
    </span>
  )
}
