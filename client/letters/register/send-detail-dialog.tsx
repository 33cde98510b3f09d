/*
 * Shows one sent document in a modal: how many recipients did what was asked, who they are, and
 * the steps open to the viewer. SendDetailDialog loads the detail by the entry's id and shares it
 * with Reach, the progress bar, and Steps, the footer. Its isWithdrawing flag swaps that whole
 * body for WithdrawForm. Archiving and withdrawing end in done, which closes the dialog, while
 * reminding keeps it open and loads the detail again.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { type RegisterEntry, SENT_KINDS, type SendDetail } from '../../../model/letters/sending'
import { lowerFirst, plural } from '../../../model/words'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { FormModal } from '../../ui/form/form-modal'
import { LoadingBlock } from '../../ui/form/loading-block'
import { useStep } from '../../ui/form/use-saving'
import { ProgressBar } from '../../ui/progress'
import { ErrorState } from '../../ui/states'
import { writtenDay } from '../day-of'
import { SendRecipients } from './send-recipients'
import { WithdrawForm } from './withdraw-form'

interface SendDetailDialogProps {
  entry: RegisterEntry
  open: boolean
  onClose(): void
  onChanged(): void
}

/** How far a file, a policy or a notice got with the people it went to. */
export function SendDetailDialog({ entry, open, onClose, onChanged }: SendDetailDialogProps) {
  // These come from the entry, not from the loaded detail, so the modal has its title and
  // reference while the rest is still loading.
  const { id, ref, title } = entry
  const { data: detail, error, reload } = useLoaded(() => rpc('docs.detail', id), [id])
  const [isWithdrawing, setWithdrawing] = useState(false)
  // The shared ending of archiving and withdrawing. The parent hears of the change first and is
  // then asked to close the dialog.
  const done = (text: string) => {
    toast.success(text)
    onChanged()
    onClose()
  }
  return (
    <FormModal
      open={open}
      onClose={onClose}
      wide
      guard={isWithdrawing}
      title={title}
      desc={detail ? `${ref} · ${sentText(detail)}` : ref}
    >
      {!detail && (error ? <ErrorState compact error={error} retry={reload} /> : <LoadingBlock />)}
      {detail && !isWithdrawing && (
        <>
          <Reach detail={detail} />
          <SendRecipients document={id} />
          <Steps
            detail={detail}
            onWithdraw={() => setWithdrawing(true)}
            onReminded={() => void reload()}
            onDone={done}
          />
        </>
      )}
      {detail && isWithdrawing && (
        <WithdrawForm
          reference={ref}
          placeholder="Replaced by the updated leave policy."
          onKeep={() => setWithdrawing(false)}
          onWithdrawn={() =>
            done(`${ref} withdrawn. It leaves everyone's documents and is kept in Documents, Withdrawn.`)
          }
        >
          Withdrawing marks this {lowerFirst(SENT_KINDS[detail.kind])} as no longer standing. It leaves
          everyone's documents and is kept, read only, in Documents, Withdrawn, with your reason. Archive only
          hides it; withdraw when it was wrong or is replaced.
        </WithdrawForm>
      )}
    </FormModal>
  )
}

const sentText = ({ kind, at, sentBy, needsAck }: SendDetail) =>
  `${SENT_KINDS[kind]} sent ${writtenDay(at)} by ${sentBy}${needsAck ? ' · asks to confirm' : ''}`

/**
 * The percentage is rounded down, so the bar is full only when everyone is done: 199 of 200 gives
 * 99, not 100. With no recipients the division is by 1, which gives 0 instead of NaN, and the tone
 * is good because 0 is not below 0.
 */
function Reach({ detail: { done, recipients, needsAck } }: { detail: SendDetail }) {
  return (
    <div className="flex items-center gap-3">
      <ProgressBar
        value={Math.floor((done * 100) / (recipients || 1))}
        tone={done < recipients ? 'violet' : 'good'}
        className="grow"
      />
      <span className="num text-compact text-muted">
        {done}/{recipients} {needsAck ? 'confirmed' : 'opened'}
      </span>
    </div>
  )
}

interface StepsProps {
  detail: SendDetail
  onWithdraw(): void
  onReminded(): void
  onDone(text: string): void
}

function Steps({ detail, onWithdraw, onReminded, onDone }: StepsProps) {
  const { id, archived, recipients, done, canArchive, canWithdraw } = detail
  const { busy, step } = useStep()
  // Those still to act: with 10 recipients and 7 done the button reads "Remind 3". At 0, or once
  // the document is archived, the button is disabled.
  const left = recipients - done
  const remind = () =>
    step('remind', async () => {
      // The reply says how many were really reminded. That can be fewer than left, since people
      // reminded in the last 12 hours are passed over, and 0 gets a message of its own.
      const { reminded } = await rpc('docs.remind', id)
      toast(
        reminded
          ? `Reminded ${plural(reminded, 'person', 'people')}.`
          : 'Everyone was reminded in the last 12 hours, or has done it.',
      )
      // Loads the detail again, so the bar and the number on the button follow what recipients did
      // in the meantime.
      onReminded()
    })
  const archive = () =>
    step('archive', async () => {
      // The last argument is the state wanted, not the present one: a document that is not
      // archived sends true.
      await rpc('docs.archive', id, !archived)
      // archived still holds the value from before the call, so true here means the document has
      // just been brought back.
      onDone(archived ? 'Back in their documents.' : 'Archived. Recipients no longer see it.')
    })
  return (
    <DialogFooter>
      {canWithdraw && (
        <Button variant="ghost" className="text-bad sm:mr-auto" disabled={Boolean(busy)} onClick={onWithdraw}>
          Withdraw
        </Button>
      )}
      {canArchive && (
        <Button variant="ghost" disabled={Boolean(busy)} onClick={archive}>
          {archived ? 'Unarchive' : 'Archive'}
        </Button>
      )}
      <Button
        variant="outline"
        disabled={Boolean(busy)}
        onClick={() => step('open', async () => openFileData(await rpc('docs.open', id, '')))}
      >
        Open
      </Button>
      <Button disabled={!left || archived || Boolean(busy)} onClick={remind}>
        Remind {left}
      </Button>
    </DialogFooter>
  )
}
