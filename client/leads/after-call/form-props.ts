import type { Lead } from '../../../model/leads/lead'
import type { CallForm } from './call-form'

/** What every part of the questions after a call is given. */
export interface FormProps {
  lead: Lead
  form: CallForm
  onChange(form: CallForm): void
}
