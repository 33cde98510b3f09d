/*
 * Leads from the questions about a call to the screen with its result, and keeps an unsaved form
 * in unsavedCalls so that it is there when somebody comes back. The page is keyed by the lead's
 * id, so another lead starts with fresh state.
 */
import './tour'
import { useEffect, useState } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { Button } from '../../ui/button'
import { RecordTitle } from '../../ui/record-title'
import { EmptyState } from '../../ui/states'
import { LeadsData } from '../data/leads-data'
import { WithLead } from '../data/with-lead'
import { emptyForm } from './call-log-form'
import { CallLogResultScreen } from './call-log-result-screen'
import { CallQuestions } from './call-questions'
import { unsavedCalls } from './unsaved-calls'
import { useCallSaving } from './use-call-saving'

/** Where a call is logged right after it: what came of it, and what is next. */
export const AfterCallPage = ({ params: { id = '' } }: PageProps) => (
  <LeadsData>
    <WithLead key={id} id={id} gone={{ title: 'This lead is not on your list any more' }}>
      {lead => (
        <>
          <RecordTitle t={`After the call with ${lead.name}`} />
          <AfterCall now={lead} />
        </>
      )}
    </WithLead>
  </LeadsData>
)

function AfterCall({ now }: { now: Lead }) {
  // as it was when the call ended: what is saved changes it
  const [lead] = useState(now)
  // Read once at the start, because the effect below soon writes to the same entry.
  const [unsaved] = useState(() => unsavedCalls.get(lead.id))
  // Kept to compare by identity: any new form object from the questions counts as an answer, even
  // if its values are the same.
  const [first] = useState(() => unsaved?.form ?? emptyForm())
  const [form, setForm] = useState(first)
  const saving = useCallSaving(lead, form, unsaved?.key)
  const { result, unsettled } = saving
  // A form is worth keeping until its save has settled; after that the effect clears the entry.
  const isTold = (!result || result.isPending) && (form !== first || unsaved !== undefined)
  // Makes the effect run again when a save starts, so the key is stored with the form.
  const isSending = result !== undefined
  // biome-ignore lint/correctness/useExhaustiveDependencies: a save under way has a key
  useEffect(() => {
    unsavedCalls.set(lead.id, isTold ? { form, key: unsettled() } : undefined)
  }, [lead.id, form, isTold, isSending])
  // Looks at the lead as it was on arrival, so a call that closes it still gets its result screen.
  if (lead.closed) return <ClosedAlready lead={lead} />
  return saving.result ? (
    <CallLogResultScreen lead={lead} form={form} result={saving.result} saving={saving} />
  ) : (
    <CallQuestions lead={lead} form={form} onChange={setForm} onSave={saving.save} />
  )
}

function ClosedAlready({ lead: { id, name } }: { lead: Lead }) {
  const { go } = useApp()
  return (
    <EmptyState
      title={`${name} is closed`}
      body="Reopen the lead on its page, then log the call."
      action={<Button onClick={() => go('leads.lead', { id }, { replace: true })}>Open the lead</Button>}
    />
  )
}
