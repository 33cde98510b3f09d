/*
 * Works through the uses of one engine round in order and hands what would change something to
 * propose. Before a use runs, it may be dropped as a repetition, merged with the use after it, or
 * held back because what it hangs on came to nothing. For this, skills are run once ahead to see
 * their acts and once more for good, so a skill's run has to prepare changes and not make them.
 * Results gather in run.said, open questions in run.questions and run.unclear, while the events
 * tell the page of each step.
 */
import { isDeepStrictEqual } from 'node:util'
import type { VexoStep } from '../../../model/assistant/conversation'
import type { VexoRunEvent } from '../../../model/assistant/streams'
import { isAsSeen } from '../../kernel/as-seen'
import { settled } from '../../kernel/settled'
import { type Found, type Proposal, type ProposedAct, type Skill, Unclear } from '../../kernel/skill'
import { WITHDRAWN } from '../engine/cards/overruled'
import { DONE, NO_SECOND, type Said, TELL_PLAN, type Use, WAITS } from '../engine/engine'
import { readValues } from '../engine/reading/read-values'
import { keptToLimit } from '../engine/within-limit'
import { inItsPlace } from './in-its-place'
import { propose, withdrawCards } from './propose'
import { pairsOf, type Run } from './run'
import { sentenceOf } from './sentence-of'

/** Looks up what the engine wants to know and prepares what it wants to change, one after the other. */
export async function* runSkills(run: Run, wanted: Use[]): AsyncGenerator<VexoRunEvent> {
  const uses = await withoutSameAgain(run, wanted)
  let back: ProposedAct[] = []
  // "… and tell Mizanur" may hang on what came of the round before
  const last = run.said.findLast(({ who }) => who === 'skill')
  // Without any skill text so far this is false, so a use that is only for after something else
  // still runs. With one, it hangs on whether that last text tells of a change done or waiting.
  let isNothing = last !== undefined && !isOnCard(last)
  let before = last?.who === 'skill' ? last.use : ''
  let stays: Staying | undefined
  for (const [place, use] of uses.entries()) {
    const skill = run.skills.find(({ name }) => name === use.skill)
    if (use.isForNext) {
      // A use marked isForNext takes something back for the use right behind it, so both are
      // looked at together before either is run.
      const next = await preparedBy(run, uses[place + 1])
      // what is there stays where nothing can take its place
      if (!next) continue
      // Kept beyond this turn of the loop: the next use gets it in runSkill, where inItsPlace
      // makes one change out of the two.
      back = (await preparedBy(run, use)) ?? []
      if (inItsPlace(back, next) || (!back.length && (await isSetAnew(run, next)))) continue
      stays = back.length ? undefined : await madeAndMovedOn(run, next)
      // With a change to what is there, the taking back is skipped and the next use makes that
      // change instead. Without one, the taking back still runs, and the next use is answered with
      // NO_SECOND.
      if (stays?.change) continue
    } else if (stays && !stays.change) {
      run.said.push({ who: 'skill', use: use.id, text: NO_SECOND })
      stays = undefined
      isNothing = true
      continue
    }
    if (use.isOnlyAfter && isNothing) run.said.push({ who: 'skill', use: use.id, text: TOLD_NOBODY })
    else if (use.skill === TELL_PLAN) yield* tellPlan(run, use)
    else if (skill) {
      // A use that only follows another doesn't count as the one before, so two messages after one
      // task both hang on the task.
      if (!use.isOnlyAfter) before = use.id
      isNothing = !(yield* runSkill(run, use, skill, {
        back,
        change: stays?.change,
        after: use.isOnlyAfter && before,
      }))
      if (!use.isForNext) stays = undefined
    } else run.said.push({ who: 'skill', use: use.id, text: 'Vexo can’t do this for you.', failed: true })
  }
}

/**
 * Three cases: no Staying at all means that nothing special applies, one with a change replaces
 * the acts of the next use, and one without a change stops the next use.
 */
interface Staying {
  /** of what is there */
  change: ProposedAct | undefined
}

/** "A task for Sumi by Saturday" (done, and she commented on it), "make it Monday": nobody wants it a second time. */
async function madeAndMovedOn(
  { work, thread }: Run,
  [act, ...others]: ProposedAct[],
): Promise<Staying | undefined> {
  if (!act?.onMade) return undefined
  const done = (await work.ask('vexo.done', thread)).find(({ fn }) => fn === act.fn)
  // Nothing to move on where it can't be undone, or where what the undo saw is still as it was
  // then; the usual way of taking back and doing anew is left to such cases.
  if (!done?.undo || (await isAsSeen(work.ask, done.undo.seen))) return undefined
  const [id] = done.undo.args
  // Several acts can't be turned into one change of what is there, so they give a Staying without
  // a change.
  return { change: others.length ? undefined : await act.onMade(String(id)) }
}

/** "Call Azad at 4" (done), "no, at 5": the same of the same takes its place by itself. */
async function isSetAnew(run: Run, acts: ProposedAct[]) {
  // No acts, which is what a next use with an open question gives, comes out as true: both lengths
  // are 0 and every() holds for an empty list. The taking back is then skipped and the question
  // comes first.
  const done = acts.length ? await run.work.ask('vexo.done', run.thread) : []
  return (
    done.length === acts.length &&
    acts.every(({ fn, seen, show }) =>
      done.some(one => seen && one.fn === fn && show.params.id && isDeepStrictEqual(one.show, show)),
    )
  )
}

/** "Called Azad, no answer" (done), "no, at 4": where nothing of it would be another, it isn't done a second time. */
async function withoutSameAgain(run: Run, [use, next, ...others]: Use[]): Promise<Use[]> {
  if (!use) return []
  // Only a pair can be a repetition: a use that takes back, and the next one that would do the
  // same again.
  const acts = use.isForNext && (await preparedBy(run, next))
  const done = acts?.length ? await run.work.ask('vexo.done', run.thread) : []
  const isDone = ({ title, details, follows = [] }: ProposedAct) => {
    // Details that merely follow from others are left out on both sides, so a difference in them
    // alone doesn't make it another change.
    const asWished = (pairs: ProposedAct['details']) => pairs.filter(({ k }) => !follows.includes(k))
    return done.some(
      one => one.title === title && isDeepStrictEqual(asWished(one.details), asWished(details)),
    )
  }
  // One act that differs is enough to keep the pair. Only the first use is settled here; the next
  // is looked at again as the possible start of a pair of its own.
  if (!acts?.length || !acts.every(isDone))
    return [use, ...(await withoutSameAgain(run, next ? [next, ...others] : others))]
  const titles = acts.map(({ title }) => `“${title}”`).join(', ')
  run.said.push({ who: 'skill', use: use.id, text: `That changes nothing about ${titles}, ${AS_DONE}` })
  // Both uses of the pair are gone, the taking back as well as the doing, and the check goes on
  // behind them.
  return withoutSameAgain(run, others)
}

const AS_DONE = 'so it stays as it was done. If you want something else, tell me the whole of it.'

const TOLD_NOBODY = 'So I prepared no message about it either.'

/** The changes that a use comes to, none yet where it has to ask first; nothing where it changes nothing. */
async function preparedBy(run: Run, use: Use | undefined) {
  const skill = run.skills.find(({ name }) => name === use?.skill)
  const outcome = use && skill && (await outcomeOf(run, use, skill))
  // An empty list and undefined differ for the callers: the first is a change that still lacks an
  // answer, the second is no change at all.
  if (outcome instanceof Unclear) return []
  return outcome && 'acts' in outcome && outcome.acts.length ? outcome.acts : undefined
}

function* tellPlan({ said }: Run, { id, values }: Use): Generator<VexoRunEvent> {
  // A single value is taken as a plan of one step. Each step is cut at 200 characters and the list
  // at MOST_STEPS, so 15 steps show as the first 12.
  const steps = [values.steps ?? []].flat().map(step => String(step).slice(0, 200))
  yield { t: 'plan', steps: steps.slice(0, MOST_STEPS) }
  said.push({ who: 'skill', use: id, text: 'The plan is shown.' })
}

const MOST_STEPS = 12

/** Returns whether it changes something, or will once they answered. */
async function* runSkill(
  run: Run,
  use: Use,
  skill: Skill,
  {
    back,
    change,
    after,
  }: { back: ProposedAct[]; change: ProposedAct | undefined; after: string | undefined },
): AsyncGenerator<VexoRunEvent, boolean> {
  const { id, values } = use
  const began = Date.now()
  const step = {
    t: 'step',
    id,
    label: skill.title,
    kind: 'read',
    action: skill.by,
    args: pairsOf(values),
    ...(use.step && { step: use.step }),
  } as const
  const ended = (how: Pick<VexoStep, 'state' | 'result' | 'detail'>) => ({
    ...step,
    ...how,
    ms: Date.now() - began,
  })

  yield { t: 'word', phase: 'read', module: skill.module }
  yield { ...step, state: 'run' }
  // of "Sunday off" and "no, Monday", Sunday is ruled out even where Monday comes to nothing
  const isWithdrawn = use.insteadOf ? yield* withdrawCards(run, use.insteadOf) : false
  // Links are only ever counted here: if there were 2 before the skill ran and 3 after, a copy of
  // all 3 goes out, before any text that uses them.
  const linked = Object.keys(run.links).length
  const turn = { messages: [...run.before, ...run.said], skills: run.skills }
  const outcome = run.engine.mayMisread
    ? await keptToLimit(run.call, turn, use, () => outcomeOf(run, use, skill))
    : await outcomeOf(run, use, skill)
  if (Object.keys(run.links).length > linked) yield { t: 'links', links: { ...run.links } }

  if (outcome instanceof Unclear) {
    const { slot, question, begun } = outcome
    // the kind of leave is the same for Monday and for Thursday
    const asked = run.questions.findIndex(one => one.question === question.question)
    // push returns the new length, so less one it is the place of the question. If Monday and
    // Thursday both lack the kind, the first puts its question at 0 and the second finds it there:
    // one question, two entries in run.unclear.
    const place = asked < 0 ? run.questions.push(question) - 1 : asked
    run.unclear.push({ use, slot, question: place, ...(begun && { begun }) })
    yield { ...ended({ state: 'done', result: 'asked you' }), kind: 'find' }
  } else if ('refused' in outcome) {
    run.said.push({ who: 'skill', use: id, text: outcome.refused, failed: true })
    yield ended({ state: 'fail', detail: outcome.refused })
  } else if ('acts' in outcome && outcome.acts.length) {
    // One corrected act stands for the whole proposal. A change of what is there comes first;
    // otherwise the act may take the place of the one in back.
    const corrected = change ?? inItsPlace(back, outcome.acts)
    yield* propose(run, use, skill, { ...outcome, ...(corrected && { acts: [corrected] }), after })
    // only now: these are the changes that they asked for
    run.hasReadWritten ||= Boolean(outcome.isWritten)
  } else {
    const {
      text = 'There is nothing to change.',
      found,
      isWritten,
      people,
      parties,
      figures,
      sources,
      first,
      limit,
    }: Partial<Found & { first: string; limit: string }> = outcome
    // Set after the skill has read, so changes that later uses prepare count as unsure.
    run.hasReadWritten ||= Boolean(isWritten)
    if (sources?.length) yield { t: 'sources', items: sources }
    run.said.push({
      ...{ who: 'skill', use: id, text },
      ...(first && { first }),
      ...(people && { people }),
      ...(parties && { parties }),
      ...(figures && { figures }),
      ...(limit && { limit }),
    })
    yield ended({ state: 'done', ...(found && { result: found }) })
  }
  // Said only where the card went and nothing came instead, neither a question nor a change that
  // waits or is done.
  if (isWithdrawn && !run.unclear.length && !run.said.some(isOnCard))
    run.said.push({ who: 'skill', use: id, text: WITHDRAWN })
  return outcome instanceof Unclear || ('acts' in outcome && outcome.acts.length > 0)
}

/**
 * Goes by the wording alone, so the texts that propose and carryOut add must keep this ending and
 * this beginning.
 */
export const isOnCard = ({ text }: Said) => text.endsWith(WAITS) || text.startsWith(DONE)

async function outcomeOf(
  { call, page, task, work, before }: Run,
  { values, apart }: Use,
  skill: Skill,
): Promise<(Found & { first?: string }) | Proposal | Unclear | { refused: string }> {
  // The words this use was split off with count before the person's latest message; with neither
  // it is an empty text.
  const asked = apart?.said ?? before.findLast(({ who }) => who === 'person')?.text ?? ''
  try {
    const read = (await readValues(call, skill, values, { page, task })) as never
    const outcome = await skill.run({ ...work, asked }, read)
    const first = 'stands' in outcome && outcome.stands && settled(asked, outcome.stands)
    return first ? { ...outcome, first } : outcome
  } catch (error) {
    if (error instanceof Unclear) return error
    // Whatever else a skill throws becomes a sentence and a failed step, so the uses behind it
    // still get their turn.
    return { refused: sentenceOf(error, skill.name) }
  }
}
