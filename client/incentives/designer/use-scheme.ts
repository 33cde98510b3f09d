/*
 * Holds the editing state of one incentive scheme and the actions on it: save, publish, discard,
 * take back a stop and delete a draft. Edits go into draft, which is compared with saved to tell
 * whether anything is unsaved, while scheme holds the record last read from the server. Actions
 * call the server first and then bring these states back in line. Publishing and stopping are
 * finished by dialogs, which this hook opens through dialog and which report back through
 * closeAndRead.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { RulePart } from '../../../model/incentives/rules'
import type { DesignerOptions, IncentiveScheme, SchemeBody } from '../../../model/incentives/scheme'
import { monthText } from '../../../model/incentives/words/month-text'
import { schemeSummary } from '../../../model/incentives/words/rule-sentence'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { useSaving, useStep } from '../../ui/form/use-saving'
import { useLeaveGuard } from '../../ui/leave-guard'
import { undoToast } from '../../ui/undo-toast'
import { hideDraft, showDraft } from '../deleted-drafts'

export type SchemeDesign = ReturnType<typeof useScheme>

export interface OpenedScheme {
  /** nothing for a new one */
  opened: IncentiveScheme | undefined
  start: SchemeBody
  options: DesignerOptions
  canPublish: boolean
  opensPublish: boolean
}

/** A scheme with what was changed of it, and all that can be done with it. */
export function useScheme({ opened, start, options, canPublish, opensPublish }: OpenedScheme) {
  const { go, back } = useApp()
  const [scheme, setScheme] = useState(opened)
  const [draft, setDraft] = useState(start)
  // The same object as draft for an opened scheme, so nothing counts as unsaved at first.
  // Undefined for a new scheme, which is therefore unsaved from the start.
  const [saved, setSaved] = useState(opened && start)
  // Opens at once when asked to, as after the first save of a new scheme, but not if the person
  // may not publish or there is nothing to publish.
  const [dialog, setDialog] = useState<'publish' | 'stop' | ''>(
    opensPublish && canPublish && canBePublished(opened) ? 'publish' : '',
  )
  const saving = useSaving()
  const doing = useStep()
  // Empty until the scheme has been saved for the first time; save relies on this to tell a new
  // scheme from an existing one.
  const id = scheme?.id ?? ''
  // Compares identity, not content. An edit creates a new object, so typing a value and then
  // undoing it by hand still counts as unsaved.
  const isUnsaved = draft !== saved
  // The summary is worked out from the draft on each render, so what is saved matches the rules on
  // the screen.
  const body: SchemeBody = { ...draft, summary: schemeSummary(draft, options.prices) }
  useLeaveGuard(isUnsaved)

  const change = (part: Partial<SchemeBody>) => setDraft(now => ({ ...now, ...part }))
  const changeRules = (next: (rules: RulePart[]) => RulePart[]) =>
    setDraft(now => ({ ...now, parts: next(now.parts) }))
  // Both states must get the very same object, or the identity check would report unsaved changes
  // straight away.
  const begin = (fresh: SchemeBody) => {
    setSaved(fresh)
    setDraft(fresh)
  }
  // Refreshes the record and its rev but leaves the draft alone; callers that want the fresh rules
  // on the screen pass the data to begin.
  const readAgain = async () => {
    const fresh = await rpc('inc.scheme.get', id)
    setScheme(fresh)
    return fresh
  }

  const save = (thenPublish = false) =>
    saving.save(
      async () => {
        // Thrown inside the task so that it surfaces as the form's error, like a refusal from the
        // server.
        if (!body.name.trim()) throw new Error('Give the scheme a name.')
        return rpc('inc.scheme.save', id, body, scheme?.rev)
      },
      made => {
        // what was changed while it saved is still to be saved
        setSaved(draft)
        toast.success("Draft saved. Nobody's pay changes until you publish.")
        // A new scheme moves to its own address, replacing the unsaved one in the history. The
        // wish to publish travels along as a parameter, because the dialog has to open there.
        if (!id)
          return go(
            'incentives.scheme',
            { id: made.id, ...(thenPublish && { publish: 1 }) },
            { replace: true },
          )
        // The new rev must be kept, since the next save and the publishing send it along.
        setScheme(now => now && { ...now, rev: made.rev, hasDraft: true })
        if (thenPublish) setDialog('publish')
      },
    )

  return {
    ...{ scheme, body, options, canPublish, isUnsaved, dialog, setDialog, change, changeRules },
    isBusy: saving.busy || doing.busy !== '',
    error: saving.error,
    nameOf: (person: string) => options.people.find(one => one.id === person)?.name ?? 'somebody who left',
    save: () => save(),
    publish() {
      // Unsaved edits are saved first, and the save then leads on to the dialog.
      if (!scheme || isUnsaved) return save(true)
      return doing.step('read', async () => {
        // a colleague may have saved since: what is on the screen gets published
        const fresh = await readAgain()
        begin(fresh.data)
        if (canBePublished(fresh)) setDialog('publish')
        else toast('Nothing new to publish. Change a rule first.')
      })
    },
    /** after what a dialog has done */
    closeAndRead() {
      setDialog('')
      void doing.step('read', readAgain)
    },
    async discard() {
      const isSure = await ask({
        title: 'Throw away the unpublished changes?',
        body: "The rules go back to the published version. What people are paid doesn't change.",
        confirm: 'Throw them away',
        tone: 'danger',
      })
      if (!isSure) return
      await doing.step('discard', async () => {
        await rpc('inc.scheme.discard', id)
        toast('Changes thrown away')
        begin((await readAgain()).data)
      })
    },
    async takeBackStop() {
      const isSure = await ask({
        title: 'Carry on with this scheme?',
        body: `It no longer ends from ${monthText(scheme?.retiredFrom ?? '')}. The people it covers are told it carries on.`,
        confirm: 'Carry it on',
      })
      if (!isSure) return
      await doing.step('carry on', async () => {
        await rpc('inc.scheme.unretire', id)
        toast.success('The scheme carries on.')
        await readAgain()
      })
    },
    deleteDraft() {
      let isSent = false
      undoToast({
        done: `Draft “${body.name || 'New scheme'}” deleted`,
        hide() {
          // The draft disappears from view now, while the deletion itself waits for run, which
          // leaves time to undo.
          hideDraft(id)
          // what was typed goes with it: nobody is asked about that
          setSaved(draft)
          // Deferred so that the state set above has been rendered and the leave guard no longer
          // sees unsaved changes.
          setTimeout(() => back('incentives.home'))
        },
        restore() {
          showDraft(id)
          // a refusal comes later, when they are at work elsewhere
          if (!isSent) go('incentives.scheme', { id })
        },
        run() {
          // From here on, restoring shows the draft again but doesn't navigate to it.
          isSent = true
          return rpc('inc.scheme.delete', id)
        },
      })
    },
  }
}

/** There are changes to publish, and the scheme goes on. */
const canBePublished = (scheme?: IncentiveScheme) => Boolean(scheme?.hasDraft) && scheme?.status !== 'Retired'
