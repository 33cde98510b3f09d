/*
 * Fills the place of the open conversation while there is none and offers to start one; whether
 * onChannel is given decides both the advice in the text and the second button.
 */
import { Button } from '../../ui/button'
import { PagePreview } from '../../ui/page-preview'

interface NoConversationProps {
  /**
   * Required, unlike onChannel: the button for a direct message is there for everybody who sees
   * this.
   */
  onDm(): void
  /** for those who may start channels */
  onChannel?: (() => void) | undefined
}

/** Where the open conversation will be. */
export const NoConversation = ({ onDm, onChannel }: NoConversationProps) => (
  <div className="grid h-full place-content-center justify-items-center px-6 text-center">
    <PagePreview page="chat" className="mb-4" />
    <p className="font-semibold text-reading">No conversations yet</p>
    <p className="mt-1 max-w-[42ch] text-muted text-sm">
      {onChannel
        ? 'Message a colleague, or start a channel for a team.'
        : "Message anyone in the company. Your manager adds you to your team's channels."}
    </p>
    <div className="mt-4 flex flex-wrap justify-center gap-2">
      <Button onClick={onDm}>New message</Button>
      {onChannel && (
        <Button variant="outline" onClick={onChannel}>
          New channel
        </Button>
      )}
    </div>
  </div>
)
