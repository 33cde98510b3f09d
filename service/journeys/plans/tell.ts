/*
 * Words the notices about a joiner's plan and sends them: steps that wait for an answer, the
 * answer, a step that is passed, the end of the plan and the naming of a buddy. Notices to people
 * go through notify and may carry step titles and the reviewer's note; lines for channels go
 * through tellChannels and carry at most a count or the joiner's name. An approval flows on from
 * tellOfReview to tellWatchers, which picks its readers with followersOf, as tellOfEnd does.
 * Nothing is stored on the step or plan here, so callers change the records first and tell
 * afterwards.
 */
import { unlockLabel } from '../../../model/journeys/vocabulary'
import { firstName } from '../../../model/names'
import type { ChannelKind } from '../../../model/notify/kinds'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { notify, watchersOf } from '../../notify'
import { everyone } from '../../people'
import { Plans, type StoredPlan, type StoredPlanStep } from './plans'
import { peopleBehind } from './who-does'

const planLink = (person: string) => `training.person?pid=${person}`
/**
 * A step saved with an empty title still needs something to stand between the quotes.
 */
const titleOf = ({ step }: Pick<StoredPlanStep, 'step'>) => `“${step.t || 'Untitled'}”`

/** Whoever checks these steps or signs them hears that they wait. */
export function tellReviewers(call: ChangeCall, { person }: StoredPlan, steps: StoredPlanStep[]) {
  const name = everyone(call).nameOf(person)
  for (const step of steps)
    notify(call, {
      ...{ to: peopleBehind(call, step.judge, person), kind: 'review', event: 'journey.toReview' },
      text: step.step.gate
        ? `${titleOf(step)} of ${name} waits for your signature`
        : `${name} finished ${titleOf(step)}: it waits for your word`,
      about: person,
      link: 'training.reviews',
    })
  // Reviewers get a notice for each step, the channel one line for the whole batch: three steps
  // make three rounds of notify but a single line that counts 3. An empty list sends nothing at
  // all.
  if (steps.length) tellChannels(call, 'review', `${plural(steps.length, 'onboarding step')} to review.`)
}

/** Plans are for few to read: nothing of what they say goes there. */
const tellChannels = (call: ChangeCall, kind: ChannelKind, text: string) =>
  call.tell('channels.told', { kind, text, link: 'training.reviews' })

/** The joiner hears what was said of their step, and whoever follows them that they moved on. */
export function tellOfReview(call: ChangeCall, step: Rec<StoredPlanStep>, note: string) {
  const { person } = step
  const { gate, unlocks } = step.step
  // Reads the new status, so the step has to be settled before this is called. Any status but Done
  // is worded as a step that needs a fix, with the note behind it.
  const isFine = step.status === 'Done'
  // Stays empty for an ordinary step and for gate X, so their approval ends after the word
  // "approved".
  const opens = gate && gate !== 'X' ? `. Open to you now: ${unlockLabel(gate, unlocks)}` : ''
  notify(call, {
    ...{ to: person, kind: 'decision', event: 'journey.reviewed', link: 'training.home' },
    text: isFine ? `${titleOf(step)} is approved${opens}` : `${titleOf(step)} needs a fix: ${note}`,
  })
  tellChannels(call, 'decision', `An onboarding step was ${isFine ? 'approved' : 'sent back'}.`)
  // A step that was sent back stays between the joiner and the reviewer, apart from the nameless
  // line to the channel.
  if (isFine) tellWatchers(call, step)
}

export function tellWatchers(call: ChangeCall, step: StoredPlanStep) {
  const { person } = step
  const name = everyone(call).nameOf(person)
  // The step knows only the id of its plan, while buddy and reviewer, who count among those who
  // may see it, are kept on the plan itself.
  const followers = followersOf(call, call.records(Plans).need(step.plan))
  const told = { to: followers, about: person, link: planLink(person) }
  if (step.step.gate) tellChannels(call, 'gate', `${name} passed a milestone of the onboarding.`)
  else tellChannels(call, 'progress', `${name} finished a step of the onboarding.`)
  if (step.step.gate)
    notify(call, { ...told, kind: 'gate', event: 'journey.gate', text: `${name} passed ${titleOf(step)}` })
  else
    notify(call, {
      ...told,
      kind: 'progress',
      event: 'journey.step',
      text: `${name} finished ${titleOf(step)}`,
    })
}

/** Whoever chose to hear of a joiner does so for as long as their plan is open to them. */
function followersOf(call: ChangeCall, { person, buddy, reviewer }: StoredPlan) {
  // Buddy and reviewer are added as people who can see the plan, not as people who get the notice:
  // the filter below still asks that they watch the joiner. Somebody who watches but is no longer
  // in this set hears nothing.
  const seeing = new Set([...call.modules.members.seeing(call, [person], 'training'), buddy, reviewer])
  return watchersOf(call, person).filter(id => seeing.has(id))
}

export function tellOfEnd(call: ChangeCall, plan: StoredPlan) {
  const { person, buddy } = plan
  const { byId, nameOf } = everyone(call)
  notify(call, {
    ...{ to: person, by: '', kind: 'gate', event: 'journey.done', link: 'training.home' },
    text: 'Your onboarding is done: every step is finished',
  })
  // The set keeps it to one notice each: a manager who is also the buddy and a follower appears
  // once. A missing manager or buddy leaves an empty string here, which the filter takes out
  // before anybody is told.
  const others = new Set([byId.get(person)?.managerId ?? '', buddy, ...followersOf(call, plan)])
  notify(call, {
    ...{ to: [...others].filter(Boolean), kind: 'gate', event: 'journey.done', link: planLink(person) },
    about: person,
    text: `${nameOf(person)} has finished the onboarding`,
  })
  tellChannels(call, 'gate', `${nameOf(person)} has finished the onboarding.`)
}

export function tellBuddy(call: ChangeCall, { person, buddy }: StoredPlan) {
  const name = everyone(call).nameOf(person)
  notify(call, {
    ...{ to: buddy, kind: 'assigned', event: 'journey.buddy', link: planLink(person) },
    about: person,
    text: `You are the buddy of ${name}: help ${firstName(name)} through the first weeks`,
  })
}
