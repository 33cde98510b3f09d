import { onIdentityChange } from '../../core/identity'
import type { CallForm } from './call-form'

/** What was told of a call that couldn't be saved, by lead, for the page that opens next; with the key of that save. */
export const unsavedCalls = new Map<string, { form: CallForm; key: string }>()
onIdentityChange(() => unsavedCalls.clear())
