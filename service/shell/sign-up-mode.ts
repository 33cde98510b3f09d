import type { AuthConfig } from '../../model/shell/methods'
import type { OuterCall } from '../kernel/outer-call'
import { refuse } from '../kernel/refusal'

/** Whether strangers may found companies here, as whoever runs VexoKX decides. */
export const signUpMode = ({ office }: OuterCall): AuthConfig['mode'] =>
  office.settings.allowSignUp ? 'open' : 'closed'

export function checkSignUp(call: OuterCall) {
  if (signUpMode(call) === 'closed')
    refuse(
      "New companies can't sign up here. Use the address your company has for you, or ask it to invite you.",
      'forbidden',
    )
}
