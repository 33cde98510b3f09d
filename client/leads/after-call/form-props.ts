import type { Lead } from '../../../model/leads/lead'
import type { CallLogForm } from './call-log-form'

/** What every part of the questions after a call is given. */
export interface FormProps {
  lead: Lead
  form: CallLogForm
  onChange(form: CallLogForm): void
}
