/*
 * Runs the research from the prompt to the decision. Beginning one leaves a waiting run and hands
 * out a prompt; the answer that somebody pastes is read, stored as pending suggestions and closes
 * that run. Each suggestion is then parked, dismissed, restored or approved, and approving makes a
 * task or an obligation whose task is linked back. Two states are worked out on reading and not
 * stored: a waiting run that got too old, and a parked suggestion whose time is up.
 */
import type {
  ResearchFocus,
  ResearchState,
  Suggestion,
  SuggestionApproval,
} from '../../../model/compliance/suggestion'
import { isLawChange } from '../../../model/compliance/suggestion'
import { addDays, todayBd } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { checkMay, checkOwner, may } from '../rights'
import { saveRule } from '../rules/change-rules'
import { FIRST_REMINDERS, rulesOf } from '../rules/rules'
import { settings } from '../settings'
import { tellNewOwner } from '../tasks/change-task'
import { newTask } from '../tasks/make-tasks'
import { Tasks } from '../tasks/task-records'
import { readFindings } from './read-findings'
import { researchBrief } from './research-brief'
import { Runs, Suggestions } from './research-records'
import { suggest } from './suggest'

const SHOWN_RUNS = 6
const PARKED_DAYS = 30
/** So long somebody may take to bring the answer back. */
const PATIENCE_DAYS = 7

/**
 * Answers undefined to somebody who may neither run research nor approve; either right alone is
 * enough to see the state.
 */
export function researchState(call: ReadCall): ResearchState | undefined {
  const [canRun, canApprove] = [may(call, 'research'), may(call, 'approve')]
  if (!canRun && !canApprove) return undefined
  const { nameOf } = everyone(call)
  const runs = call
    .records(Runs)
    .find({}, { by: 'started', down: true, limit: SHOWN_RUNS })
    .map(({ rev: _rev, seq: _seq, ...run }) => ({ ...run, by: nameOf(run.by), stage: stageNow(call, run) }))
  // The stage was already worked out above, so an expired run no longer counts as waiting here.
  const waiting = runs.find(({ stage }) => stage === 'waiting')
  const { profile, autoNote } = settings.get(call)
  // Counted through `suggestions` and not by a query for 'Pending', as parked ones that are back
  // still have 'Later' in their record.
  const pending = suggestions(call).filter(({ st }) => st === 'Pending').length
  return {
    pending,
    runs,
    ...(waiting && { waiting: { started: waiting.started } }),
    autoNote,
    canRun,
    canApprove,
    profile,
  }
}

/**
 * A run begun on 2025-03-01 waits through 2025-03-08 and shows as expired from 2025-03-09. Its
 * record keeps the stage 'waiting', so an answer that comes late still closes it. Days written
 * YYYY-MM-DD compare correctly as texts.
 */
const stageNow = (
  call: ReadCall,
  { stage, started }: { stage: ResearchState['runs'][number]['stage']; started: string },
) =>
  stage === 'waiting' && addDays(started.slice(0, 10), PATIENCE_DAYS) < todayBd(call.now) ? 'expired' : stage

/** Parked ones come back by themselves. */
export function suggestions(call: ReadCall): Suggestion[] {
  const today = todayBd(call.now)
  const { nameOf } = everyone(call)
  return call
    .records(Suggestions)
    .find({}, { by: 'at', down: true })
    .map(({ rev: _rev, seq: _seq, ...one }) => {
      // A snooze of today counts as over. Only the copy that is handed out changes to 'Pending';
      // code that queries the records has to look for 'Later' too, as `takeBack` does.
      const isBack = one.st === 'Later' && one.snooze <= today
      return { ...one, by: nameOf(one.by), ...(isBack && { st: 'Pending' as const }) }
    })
}

const ASSISTANT = 'https://claude.ai/new'

export function beginResearch(call: ChangeCall, focus: ResearchFocus) {
  // Replaces what still waits before the new run is added, so that `importFindings` finds just the
  // newest one when it asks for the first that waits.
  for (const { id } of call.records(Runs).find({ stage: 'waiting' }))
    call.records(Runs).change(id, { stage: 'replaced' })
  const started = call.now.toISOString()
  call
    .records(Runs)
    .add({ stage: 'waiting', started, finished: '', found: 0, kept: 0, by: call.me.id, note: '' })
  const claudePrompt = researchBrief(call, focus)
  // half a sign, as a cut text may end with one, fits into no address
  const asked = encodeURIComponent(claudePrompt.replace(/\p{Surrogate}/gu, ''))
  return { claudePrompt, claudeUrl: `${ASSISTANT}?q=${asked}` }
}

/** What stands in an answer that somebody pasted, as far as it can be used. */
export function importFindings(call: ChangeCall, answer: string) {
  const findings = readFindings(answer)
  const passed = suggest(call, findings.kept)
  const at = call.now.toISOString()
  const result = { stage: 'done' as const, finished: at, found: findings.found, kept: passed }
  const run = call.records(Runs).first({ stage: 'waiting' })
  // An answer can also come when nothing waits, such as a second paste; it then gets a finished
  // run of its own, with the same moment as start and end.
  if (run) call.records(Runs).change(run.id, result)
  else call.records(Runs).add({ ...result, started: at, by: call.me.id, note: '' })
  // `found` is what the reader counted in the answer, `passed` what was new after `suggest` left
  // out known titles: with 8 kept findings of which 3 are known, 5 pass.
  return { found: findings.found, passed }
}

/** A law change becomes a task to look at it; anything else an obligation, with its first task. */
export function approveSuggestion(
  call: ChangeCall,
  id: string,
  { owner, due, repeats, rule }: SuggestionApproval,
) {
  const found = call.records(Suggestions).need(id)
  // Only an approved one is refused, as a second approval would make its task or obligation twice.
  // Parked and dismissed ones can be approved directly.
  if (found.st === 'Approved') refuse('This was approved already.')
  // The right depends on what will be made: 'add' for the task of a law change, 'rules' for an
  // obligation. Giving it to somebody else takes 'assign' as well.
  checkMay(call, isLawChange(found) ? 'add' : 'rules')
  if (owner && owner !== call.me.id) checkMay(call, 'assign')
  checkOwner(call, owner)
  const task = isLawChange(found)
    ? reviewTask(call, found, owner, due)
    : ruleFor(call, found, { owner, due, repeats, rule })
  call.records(Suggestions).change(id, { st: 'Approved', by: call.me.id, at: call.now.toISOString(), task })
}

function reviewTask(call: ChangeCall, found: Omit<Suggestion, 'id'>, owner: string, due: string) {
  if (!due) refuse('Say by when it should be looked at.')
  const sources = found.sources.map(({ title, url }) => `${title}: ${url}`)
  // Empty parts are dropped before joining, so that a finding without `what_changed` or `why`
  // leaves no blank paragraphs.
  const details = [found.what_changed, found.why, ...sources].filter(Boolean).join('\n\n')
  const task = call.records(Tasks).add({
    ...newTask,
    t: `Review: ${found.title}`,
    cat: found.category,
    details,
    owner,
    due,
    createdBy: call.me.id,
  })
  if (owner) tellNewOwner(call, owner, [task])
  return task.id
}

function ruleFor(
  call: ChangeCall,
  found: Omit<Suggestion, 'id'>,
  { owner, due, repeats, rule }: SuggestionApproval,
) {
  // `saveRule` doesn't answer what it added, so the ids from before are kept and the new
  // obligation is the one that isn't among them. This has to be read before the save.
  const before = new Set(rulesOf(call).map(({ id }) => id))
  // Without an `id` the draft is added as a new obligation. For 'Once' the chosen day itself is
  // the rule, so a `due` of 2025-09-30 is stored as "2025-09-30"; otherwise the due code from the
  // approval is used. `saveRule` refuses one that doesn't fit its frequency, and makes the tasks.
  saveRule(call, {
    t: found.title,
    cat: found.category,
    auth: found.authority,
    rep: repeats,
    rule: repeats === 'Once' ? due : rule,
    opens: '',
    shift: 'Next working day',
    remind: FIRST_REMINDERS,
    owner,
    law: '',
    miss: found.if_ignored,
    on: true,
    guide: {
      summary: found.why,
      needs: [],
      before: [],
      steps: found.steps.map(step => ({ ...step, l: '', doc: '' })),
      links: found.sources.map(({ title, url }) => ({ l: title, u: url })),
      docs: found.docs,
      notes: found.caveats,
    },
  })
  const added = rulesOf(call).find(({ id }) => !before.has(id))
  // The earliest task stands for the obligation. There may be none, and the suggestion then keeps
  // an empty `task`.
  const task = added && call.records(Tasks).first({ rid: added.id }, { by: 'due' })
  if (task && owner) tellNewOwner(call, owner, [task])
  return task?.id ?? ''
}

export function decideSuggestion(
  call: ChangeCall,
  id: string,
  action: 'later' | 'dismiss' | 'restore',
  note: string,
) {
  if (call.records(Suggestions).need(id).st === 'Approved') refuse('This was approved already.')
  const st = { later: 'Later', dismiss: 'Dismissed', restore: 'Pending' } as const
  // Parked on 2025-06-01, it is back on 2025-07-01. Any other decision empties the day, so no old
  // snooze is left behind.
  const snooze = action === 'later' ? addDays(todayBd(call.now), PARKED_DAYS) : ''
  // Restoring also empties `by`, as nobody has decided any more. The note is replaced each time;
  // that of a dismissed one goes into the next research brief.
  call.records(Suggestions).change(id, {
    st: st[action],
    snooze,
    note,
    by: action === 'restore' ? '' : call.me.id,
    at: call.now.toISOString(),
  })
}
