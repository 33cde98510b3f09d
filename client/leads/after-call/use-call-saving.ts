/*
 * Saves a call and shows its result before the service has answered. `save` opens WhatsApp, hides
 * the lead and sets a pending result, then sends the log. Success fills in the rows and the undo
 * tokens; failure brings the lead back and clears the result. A booked meeting is a second
 * request, made once the call itself is saved, and `undo` takes back whatever the result holds
 * tokens for.
 */
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { CallSaved } from '../../../model/leads/call-log'
import type { Lead } from '../../../model/leads/lead'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'
import { useLeads } from '../data/leads-data'
import { savedCallStore } from '../data/saved-calls'
import { useLeadsNav } from '../data/use-leads-nav'
import { timeText } from '../words/where-it-stands'
import { callLog } from './call-log'
import type { CallLogForm } from './call-log-form'
import { messageWith } from './message-with'
import { resultTitle } from './result-title'
import { takeBackCall } from './take-back-call'
import { unsavedCalls } from './unsaved-calls'
import { useWhatsApp } from './use-whatsapp'

/** What came of saving, as far as it is known. */
export interface SaveResult {
  title: string
  rows: CallSaved['written']
  isPending: boolean
  /** what takes it back, the first change first */
  tokens: string[]
  isSaveOnly: boolean
  /**
   * Empty when the log has no time to call back.
   */
  callBackAt: string
  /** brings the lead back into the lists */
  show(): void
}

export type CallSaving = ReturnType<typeof useCallSaving>

/** Saves a call: the next lead needn't wait for the service, which has the last word all the same. */
export function useCallSaving(lead: Lead, form: CallLogForm, key?: string) {
  const { journey, hide, reload } = useLeads()
  const write = useWhatsApp(lead)
  const { run, unsettled } = useIdempotentSubmit(key)
  const nav = useLeadsNav()
  const isHere = useIsHere()
  const [result, setResult] = useState<SaveResult>()
  const [isUndoing, setUndoing] = useState(false)

  async function save({ sends }: { sends: boolean }) {
    const log = callLog(form, lead)
    const { purpose, noSend } = messageWith(form, lead, sends)
    // browsers open a window only while the button is being pressed
    if (purpose) write(purpose, log.callBackAt)
    // `hide` runs while this object is built, so the lead leaves the lists right here. What it
    // returns is kept as `show`, which a failure and an undo both need.
    const pending: SaveResult = {
      ...{ title: resultTitle(form, lead, journey, !sends), rows: [], tokens: [], isPending: true },
      ...{ isSaveOnly: !sends, callBackAt: log.callBackAt ?? '', show: hide(lead.id) },
    }
    setResult(pending)
    try {
      // Marks only the message about a missed call; details sent after a talk leave it out.
      const whatsapp = log.reached === 'no' && purpose !== undefined
      const saved = await run(() =>
        rpc('legacy:apiLogCall', lead.id, { ...log, noSend, ...(whatsapp && { whatsapp }) }),
      )
      const done = { ...pending, isPending: false, rows: saved.written, tokens: [saved.undo] }
      // `withMeeting` catches its own failure and still returns a result. Otherwise a meeting that
      // failed would land in the catch below, and a call that was saved would be reported as not
      // saved.
      keep(form.next === 'booked' ? await withMeeting(done) : done)
    } catch (failure) {
      pending.show()
      setResult(undefined)
      const told = `Not saved: ${firstName(lead.name)}’s call. ${errorMessage(failure)}`
      if (isHere()) return void toast.error(told)
      // they are on the phone with the next one: what they told of this call waits for them
      toast.error(told, {
        duration: Number.POSITIVE_INFINITY,
        action: {
          label: 'Open it',
          onClick() {
            // The key travels with the form, because the save may have gone through and only its
            // answer got lost. The reopened page can then go on with the same attempt.
            unsavedCalls.set(lead.id, { form, key: unsettled() })
            nav.log(lead.id)
          },
        },
      })
    }
  }

  function keep(done: SaveResult) {
    // Keeps the tokens outside this page's state too. The next line passes no call, which clears
    // what was kept as unsaved.
    savedCallStore.set(lead.id, { tokens: done.tokens, at: Date.now() })
    unsavedCalls.set(lead.id)
    setResult(done)
    void reload()
  }

  async function withMeeting(done: SaveResult): Promise<SaveResult> {
    const { w, W } = journey
    try {
      const { undo } = await rpc('legacy:apiFunnel', lead.id, 'demo', { at: form.meetingAt })
      // The meeting's token goes last, since `takeBackCall` works from the end and has to undo the
      // meeting before its call.
      return { ...done, tokens: [...done.tokens, undo], rows: [{ k: W, v: timeText(form.meetingAt) }] }
    } catch (failure) {
      toast.error(`Call saved, but the ${w} time was not: ${errorMessage(failure)}`)
      return { ...done, title: `Call saved. Set the ${w} time on their page.` }
    }
  }

  async function undo({ tokens, show }: SaveResult) {
    setUndoing(true)
    try {
      // The lead and the form come back only after every token went through. On a failure the
      // result stays, and with it the tokens for another go.
      await takeBackCall(lead.id, tokens)
      show()
      setResult(undefined)
      toast('Undone. Nothing from this call is saved. Fix it and save again, or close.')
      void reload()
    } catch (failure) {
      toast.error(`Could not undo: ${errorMessage(failure)}`)
    } finally {
      setUndoing(false)
    }
  }

  return { result, save, undo, isUndoing, unsettled }
}

/** Whether the page is still open. */
function useIsHere() {
  // A ref and not state, because `save` asks after an `await` and needs the value of that moment.
  // The effect sets it to true again on each mount, as React's strict mode runs the cleanup once
  // in between.
  const isHere = useRef(false)
  useEffect(() => {
    isHere.current = true
    return () => {
      isHere.current = false
    }
  }, [])
  return () => isHere.current
}
