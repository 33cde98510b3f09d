/*
 * Offers a field for one's own phone number and a button that sends a test through the account
 * being edited. Number, progress and the test itself come from the connection, so this box keeps
 * no state; kind only changes the wording.
 */
import type { OutreachChannel } from '../../../model/outreach/channel'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { LabelledField } from '../../ui/inputs/labelled-field'
import type { Connection } from './use-connection'

interface TestBoxProps {
  kind: OutreachChannel['kind']
  connection: Connection
}

/** Calls or writes to a phone of one's own, before any plan does. */
export function TestBox({ kind, connection: { phone, setPhone, doing, test } }: TestBoxProps) {
  const isWhatsApp = kind === 'whatsapp'
  // Any running action blocks a test, a save or removal too, because doing names whichever one is
  // under way. A number of nothing but spaces counts as empty.
  const canTest = !doing && phone.trim() !== ''
  return (
    <LabelledField
      isSmall
      label={isWhatsApp ? 'Send a test message to your WhatsApp' : 'Test call to your own phone'}
    >
      <div className="flex items-center gap-2">
        <FormInput
          type="tel"
          aria-label="Your phone number"
          placeholder="01700000000"
          value={phone}
          onChange={setPhone}
          onKeyDown={event => {
            if (event.key !== 'Enter') return
            // the form around it would save
            event.preventDefault()
            // Enter does not go through the button, so its disabled state would not stop a second
            // test; the condition is checked again here.
            if (canTest) void test()
          }}
        />
        <Button variant="outline" className="max-sm:h-11" disabled={!canTest} onClick={test}>
          {doing === 'test' ? 'Sending…' : isWhatsApp ? 'Send test' : 'Call me'}
        </Button>
      </div>
    </LabelledField>
  )
}
