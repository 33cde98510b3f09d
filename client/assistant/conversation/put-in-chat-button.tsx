import { CornerDownLeft } from 'lucide-react'
import { Button } from '../../ui/button'

/** For a text that was written to be sent in the open chat. */
export const PutInChatButton = ({ text, onPut }: { text: string; onPut(text: string): void }) => (
  <Button size="sm" variant="outline" onClick={() => onPut(text)}>
    <CornerDownLeft aria-hidden="true" />
    Put in the message box
  </Button>
)
