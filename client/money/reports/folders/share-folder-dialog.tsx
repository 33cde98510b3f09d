/*
 * Makes a download link for one audit folder, shows it once, and lists the links already shared so
 * that each can be stopped. Share begins as a form; when the call gives back a url, it stores that
 * in made and draws Made instead. The url is held only in that state, and the list of earlier
 * links shows none.
 */
import { Check, Copy } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../../model/dates'
import { AUDITOR_LINK_DAYS, type AuditFolder, type FolderLink } from '../../../../model/money/audit-folders'
import { toClipboard } from '../../../core/clipboard'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { DialogFooter } from '../../../ui/dialog'
import { DialogFor } from '../../../ui/dialog-for'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { useSaving, useStep } from '../../../ui/form/use-saving'
import { LabelledField } from '../../../ui/inputs/labelled-field'

interface ShareFolderDialogProps {
  /** nothing while it's closed */
  folder: AuditFolder | undefined
  onClose(): void
}

/**
 * The content uses the shown value that DialogFor hands over, not the folder prop, which is
 * undefined while the dialog is closed.
 */
export const ShareFolderDialog = ({ folder, onClose }: ShareFolderDialogProps) => (
  <DialogFor value={folder}>
    {(shown, open) => (
      <FormModal
        open={open}
        onClose={onClose}
        wide
        title="Share with an auditor"
        desc={`The folder for the books up to ${shortDate(shown.as_of)}. Anyone with the link can download every statement and document in it.`}
      >
        <Share folder={shown} onClose={onClose} />
      </FormModal>
    )}
  </DialogFor>
)

/**
 * The new url with the label, trimmed, and the days chosen in the form, so that Made can word its
 * message without the form.
 */
interface MadeLink {
  url: string
  label: string
  days: number
}

function Share({ folder, onClose }: { folder: AuditFolder; onClose(): void }) {
  const [made, setMade] = useState<MadeLink>()
  const [label, setLabel] = useState('')
  // The pills are built from AUDITOR_LINK_DAYS, so this first choice has to be among them to match
  // one.
  const [days, setDays] = useState<number>(30)
  const { busy, error, save } = useSaving()
  // Must stay below the hooks. React needs the same hooks in the same order at each render, and
  // made changes from one render to the next.
  if (made) return <Made link={made} onClose={onClose} />
  // The label needs two characters once trimmed: " A " keeps the button disabled, "AB" doesn't.
  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={label.trim().length < 2}
      label="Make the link"
      busyLabel="Making…"
      onClose={onClose}
      onSave={() =>
        save(
          () => rpc('acc.folder.link', folder.id, { label, days }),
          ({ url }) => setMade({ url, label: label.trim(), days }),
        )
      }
    >
      <Field label="Who it is for">
        <FormInput placeholder="The audit firm's name" maxLength={120} value={label} onChange={setLabel} />
      </Field>
      <LabelledField isSmall label="Works for">
        <ChoicePills
          label="Works for"
          items={AUDITOR_LINK_DAYS.map(days => [days, `${days} days`] as const)}
          value={days}
          onChange={setDays}
        />
      </LabelledField>
      {folder.links.length > 0 && (
        <LabelledField isSmall label="Links already shared">
          <ul className="divide-y divide-line rounded-lg border border-line">
            {folder.links.map(link => (
              <SharedLink key={link.id} link={link} />
            ))}
          </ul>
        </LabelledField>
      )}
    </DialogForm>
  )
}

function SharedLink({ link: { id, label, by_name, expires_at, downloads } }: { link: FolderLink }) {
  // Each row has a step of its own, so stopping one link disables that row's button and leaves the
  // form and the other rows usable.
  const { busy, step } = useStep()
  const stop = () =>
    step('stop', async () => {
      // Takes the link's own id, not the folder's, so the folder's other links aren't named in the
      // call. The row is drawn from the folder handed down and goes when that changes.
      await rpc('acc.folder.unlink', id)
      toast.success('Link stopped')
    })
  return (
    <li className="flex items-center gap-3 px-4 py-2.5 text-sm">
      <span className="min-w-0 grow">
        <span className="block truncate">{label}</span>
        <span className="block text-compact text-muted">
          by {by_name} · until {shortDate(expires_at)} ·{' '}
          {downloads ? `downloaded ${downloads}×` : 'not opened yet'}
        </span>
      </span>
      <Button variant="ghost" size="sm" className="text-bad" disabled={Boolean(busy)} onClick={stop}>
        Stop
      </Button>
    </li>
  )
}

/**
 * A full stop at the end of the label is dropped because the sentence adds one: "Audit Co." would
 * otherwise end in two.
 */
function Made({ link: { url, label, days }, onClose }: { link: MadeLink; onClose(): void }) {
  const [copied, setCopied] = useState(false)
  const copy = async () => {
    // The tick appears only after the copy succeeded, and then stays. If it fails, the user is
    // asked to copy by hand, which the field helps with by selecting the whole link on focus.
    if (await toClipboard(url)) setCopied(true)
    else toast.error("Couldn't copy. Select the link and copy it.")
  }
  return (
    <>
      <p className="text-sm">
        Send this to {label.replace(/\.$/, '')}. It works for {days} days, and it is shown only now.
      </p>
      <div className="flex gap-2">
        <FormInput
          readOnly
          aria-label="The link"
          value={url}
          onChange={() => {}}
          onFocus={event => event.target.select()}
        />
        <Button variant="outline" className="h-auto" onClick={copy}>
          {copied ? <Check /> : <Copy />}
          {copied ? 'Copied' : 'Copy'}
        </Button>
      </div>
      <DialogFooter>
        <Button onClick={onClose}>Done</Button>
      </DialogFooter>
    </>
  )
}
