/*
 * Lets somebody turn their read receipts on or off. The setting is read when the dialog's content
 * mounts, and the switch appears once it's there. A change shows at once, is then saved, and the
 * chat data is read again after a success so that the rest of the chat follows.
 */
import { useId } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { ErrorState } from '../../ui/states'
import { Switch } from '../../ui/switch'
import { reloadChat } from '../data/chat-store'
import { Ticks } from '../message/ticks'

export const ChatSettingsDialog = ({ open, onClose }: { open: boolean; onClose(): void }) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Chat settings"
    desc="How your messages show to others."
    guard={false}
    footer={
      <Button variant="outline" onClick={onClose}>
        Done
      </Button>
    }
  >
    <ReceiptsSetting />
  </FormModal>
)

function ReceiptsSetting() {
  const id = useId()
  const { data, setData, error, reload } = useLoaded(() => rpc('chat.settings'), [], { live: false })
  const { busy, step } = useStep()

  // The switch moves before the service answers. Turning it off sets receipts to false at once,
  // and the saved setting then replaces that guess.
  async function change(receipts: boolean) {
    setData({ receipts })
    const isDone = await step('receipts', async () => setData(await rpc('chat.settings.save', { receipts })))
    // There are just two values, so the opposite of what was asked for is what stood before: a
    // failed false goes back to true.
    if (!isDone) return setData({ receipts: !receipts })
    toast.success(receipts ? 'Read receipts on' : 'Read receipts off')
    await reloadChat()
  }

  // Only a failed read replaces the setting with an error; a failed save comes back through step
  // instead.
  if (error) return <ErrorState compact error={error} retry={reload} />
  return (
    <div className="flex items-start gap-4 rounded-lg border border-line px-4 py-3">
      <div className="min-w-0 grow">
        <label htmlFor={id} className="font-medium text-sm">
          Read receipts
        </label>
        <p className="mt-0.5 text-compact text-muted">{data?.receipts === false ? OFF : ON}</p>
        <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1 text-muted text-xs">
          {TICKS.map(([state, label]) => (
            <li key={state} className="flex items-center gap-1.5">
              <span aria-hidden="true">
                <Ticks state={state} />
              </span>
              {label}
            </li>
          ))}
        </ul>
      </div>
      {data ? (
        <Switch id={id} checked={data.receipts} disabled={Boolean(busy)} onCheckedChange={change} />
      ) : (
        <Spinner className="mt-1 text-muted" />
      )}
    </div>
  )
}

/**
 * The states keep their literal types through "as const", which lets each be passed to Ticks as
 * its state. They are listed in the order a message goes through them.
 */
const TICKS = [
  ['sent', 'Sent'],
  ['delivered', 'Delivered'],
  ['read', 'Read'],
] as const

/**
 * Also stands there while the setting loads, because only an explicit false picks the other text.
 */
const ON =
  "On. People see when you've read their messages, and you see when they've read yours. Turn it off and neither of you does."
const OFF =
  "Off. Nobody sees when you've read their messages, and you don't see when they've read yours. Delivered ticks still show."
