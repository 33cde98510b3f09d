/*
 * Answers questions about onboarding in chat: how all joiners stand, how far one of them is, what
 * the asker has to do next, and who somebody's buddy is. Each skill pairs sample questions and the
 * values to take from them with a run that asks the service for data and turns it into text. For a
 * few joiners the first skill hands over to the second, whose lines about open steps come from
 * stepStanding. Where a plan is closed to the asker or doesn't exist, the answer says so instead
 * of failing or staying empty.
 */
import { shortDay } from '../../model/dates'
import { isFinished, type OnboardingPlan, type PlanStep } from '../../model/journeys/plan'
import { plural, upperFirst } from '../../model/words'
import { writtenSo } from '../assistant'
import { pointsOf } from '../kernel/points'
import { asksWhy } from '../kernel/settled'
import { needed, skill, somebody, someForm } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'

/** "Which onboarding steps are still open?", "notunder ki ki kaj baki": more than who is behind */
const STEPS_LEFT = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:(?:what|which|(?:steps|tasks|things))(?: [\\p{L}’']+){0,8} (?:left|remain(?:s|ing)?|pending|missing|open|late|to do)|(?:ki ki|kon kon|কী কী|কি কি|কোন কোন) (?:(?:kaj|step|task|কাজ|ধাপ|স্টেপ) )?[^?]{0,20}(?:baki|বাকি))(?![\\p{L}\\p{M}])",
)
const FEW = 4

const joiners = skill({
  name: 'joiners_standing',
  title: 'Look how new people get on',
  module: 'training',
  by: 'onb.board',
  asked: [
    'Who is behind on onboarding?',
    'Summarise onboarding progress',
    'How are our new people getting on?',
    'Who is onboarding right now?',
    'Which joiners need help?',
    'নতুনদের অনবোর্ডিং কেমন চলছে?',
    'নতুন যোগ দেওয়া কে পিছিয়ে আছে?',
    'Who is new and behind with their steps?',
    'Whose onboarding is stuck?',
    'Whose onboarding is late?',
    'কার অনবোর্ডিং আটকে আছে?',
    'How many people are onboarding?',
    'কে কে অনবোর্ডিং এ আছে?',
    'কার কার অনবোর্ডিং বাকি?',
  ],
  takes: {
    steps: someForm('only where they ask which steps of theirs are left, in their words', STEPS_LEFT),
  },
  async run(work, { steps }) {
    const { plans } = await work.ask('onb.board')
    const active = plans.filter(({ status }) => status === 'Active')
    if (!active.length) return { text: 'Nobody is onboarding at the moment, as far as you can see.' }
    // Steps are spelled out only for a small group: with 4 active joiners each gets the full
    // progress answer, with 5 the summary below is given even though steps were asked for. The
    // asker's own words go along as left, which is what makes progress list the open steps.
    if (steps && active.length <= FEW) {
      const each = await Promise.all(
        active.map(({ pid: id, name }) => progress.run(work, { who: { id, name }, left: steps })),
      )
      return {
        text: each.map(({ text }) => text).join('\n\n'),
        found: plural(active.length, 'joiner'),
        isWritten: true,
      }
    }
    // Whatever isn't green counts as behind. The sort puts red first and leaves the board's order
    // within red and within the rest, since sorting is stable; filter has made a new array, so the
    // board's own list isn't reordered.
    const behind = active.filter(({ risk }) => risk.level !== 'green')
    const worstFirst = behind.sort(
      (one, other) => Number(other.risk.level === 'red') - Number(one.risk.level === 'red'),
    )
    // With nobody behind, the first line says that all are on track and there are no joiners to
    // list under it. Otherwise each joiner is given with the first signal alone as the reason, or
    // with none if there is no signal.
    return {
      text: [
        `${plural(active.length, 'person is', 'people are')} onboarding, ${behind.length ? `${behind.length} of them behind:` : 'all of them on track.'}`,
        ...pointsOf(
          worstFirst,
          ({ pid, name, pct, risk }) =>
            `${work.link(name, 'training.person', { pid })}, ${pct}% done: ${risk.signals[0]?.why ?? ''}`,
          work.link('Joiners', 'training.board'),
        ),
      ].join('\n'),
      found: plural(active.length, 'joiner'),
      isWritten: true,
    }
  },
})

/** "What is left?", "ki ki baki ache" */
const WHAT_IS_LEFT = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:left|remain(?:s|ing)?|pending|hold(?:s|ing) .{0,20}up|stuck|missing|open|still (?:to|ha(?:s|ve) to)|(?:which|what) steps|what (?:do|does|must|should) (?:\\p{L}+ ){1,3}do|ki(?: ki)? korte h[ao]be|কী(?: কী)? করতে হবে|baki|atke|বাকি|আটকে)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

const progress = skill({
  name: 'joiner_progress',
  title: 'Look how far somebody is with their onboarding',
  module: 'training',
  by: 'onb.plan',
  asked: [
    "How is {who}'s onboarding going?",
    'How far is {who} with the onboarding?',
    'Is {who} finished with onboarding?',
    '{who} এর অনবোর্ডিং কতদূর?',
    'Where is {who} stuck in the onboarding?',
    "Is {who}'s onboarding done?",
    "What is left of {who}'s onboarding?",
    '{who} এর অনবোর্ডিং কি শেষ?',
    '{who} এর অনবোর্ডিং কোথায় আটকে আছে?',
    'How is the new joiner {who} getting on?',
    'Which steps has {who} still to do?',
    '{who} এর জয়েনিংয়ের কী কী কাজ বাকি?',
  ],
  takes: {
    who: needed(somebody('the new person'), 'Whose onboarding?'),
    left: someForm('where they ask which steps are left, in their words', WHAT_IS_LEFT),
  },
  async run(work, { who, left }) {
    // Two kinds of nothing are kept apart from here on: no answer at all means that the asker may
    // not see this onboarding, an answer without a plan means that there is none to see.
    const found = await whereOpen(work.ask('onb.plan', who.id))
    const name = work.person(who.id, who.name)
    if (!found)
      return { text: `You can't see ${name}’s onboarding: it is open to their manager and People admins.` }
    const { plan } = found
    if (!plan) {
      // Asked only where there is no plan, to tell somebody who hasn't finished joining from
      // somebody who simply has no plan. If that list is closed to the asker, the hint is left
      // out.
      const joining = (await whereOpen(work.ask('people.joining')))?.some(({ id }) => id === who.id)
      const page = work.link('Joining', 'people.joining')
      return {
        text: `${name} has no onboarding plan${joining ? `, and still has to finish joining: see ${page}` : ''}.`,
      }
    }
    // Done is the one status told as finished; whatever else isn't Active is told as ended early.
    if (plan.status !== 'Active')
      return { text: `${name}’s onboarding ${plan.status === 'Done' ? 'is finished' : 'was ended early'}.` }
    const { signals } = plan.risk
    // Steps are listed only if the question asked for them. The filter copies before the sort, so
    // the tasks of the plan keep their order.
    const open = left ? plan.tasks.filter(step => !isFinished(step)).sort(byDue) : []
    // An end of undefined makes slice take every signal, which is for those who ask why; others
    // get the first signal only.
    return {
      text: [
        `${name} is ${plan.pct}% through, in the stage **${plan.stageTitle}**: ${plan.done} of ${plural(plan.total, 'step')} done.`,
        ...signals.slice(0, asksWhy(work.asked) ? undefined : 1).map(({ why }) => why),
        ...(open.length ? ['Still open:'] : []),
        ...pointsOf(
          open,
          step => `${step.title}: ${stepStanding(step, plan, work.me.name)}`,
          work.link('their onboarding', 'training.person', { pid: who.id }),
        ),
      ].join('\n'),
      found: `${plan.pct}%`,
      isWritten: true,
    }
  },
})

/**
 * A step without a due day goes last: its empty string would sort before any date, so 9999 takes
 * its place and comes after days such as 2025-03-01.
 */
const byDue = (one: PlanStep, other: PlanStep) => (one.due || LAST_DAY).localeCompare(other.due || LAST_DAY)
const LAST_DAY = '9999'

/**
 * Puts into a few words what a step waits for. A step in review is told by who has to answer; any
 * other by its state, its due day and who does it.
 */
function stepStanding(
  { status, gate, reviewer: letter, due, late, owner, ownerName, isMine }: PlanStep,
  { manager, reviewer, buddy }: OnboardingPlan,
  me: string,
) {
  if (status === 'Pending review') {
    // A plan holds names for these three letters only. For another letter, or where the name is
    // empty, the wording in WHOSE steps in, and without that the sentence ends after "review" or
    // "signature".
    const name = { M: manager, A: reviewer, B: buddy }[letter]
    const by = name || (letter === 'B' ? 'their buddy, and none is named' : WHOSE[letter])
    return `waits for a ${gate ? 'signature' : 'review'}${by ? ` by ${by}` : ''}`
  }
  // False for a status that needs no word; the filter at the end drops it, as it drops an empty
  // due day.
  const state = status === 'Sent back' ? 'sent back' : status === 'Locked' && 'opens later'
  const day = due && `${late ? 'was due' : 'due'} ${shortDay(due, true)}`
  // whoever may also do it, such as a People admin, isn't the one whom it waits for
  const isOwn = isMine && (!ownerName || ownerName === me)
  // Parts that are missing leave no stray comma: a locked step of an unnamed manager with no due
  // day reads "opens later, their manager". If nothing is left, as for a letter that WHOSE doesn't
  // know, it reads "to do".
  return [state, day, isOwn ? 'yours to do' : ownerName || WHOSE[owner]].filter(Boolean).join(', ') || 'to do'
}

/** Where nobody is named for it */
const WHOSE: Record<string, string> = {
  J: 'theirs to do',
  M: 'their manager',
  A: 'a People admin',
  B: 'their buddy',
  O: 'an owner',
}

const nextStep = skill({
  name: 'own_onboarding',
  title: 'Look up your next onboarding step',
  module: 'training',
  by: 'training.me',
  asked: [
    'What is my next onboarding step?',
    'How far am I with my onboarding?',
    'What do I still have to do for my onboarding?',
    'আমার অনবোর্ডিংয়ে এরপর কী করতে হবে?',
    'What are my first steps here?',
    'Is my onboarding finished?',
    'আমার অনবোর্ডিং কতটুকু বাকি?',
    'I am new, what do I have to do?',
    'আমি নতুন, আমাকে কী করতে হবে?',
  ],
  takes: {},
  async run(work) {
    // Here next holds what the asker can do now, so it may be empty while the plan still runs;
    // that case gets its own answer below.
    const { plan, next } = await work.ask('training.me')
    if (!plan) {
      // Without a plan the best pointer is a person: the manager from the asker's profile, or a
      // People admin where no manager is given.
      const { reportsTo } = await work.ask('people.get', work.me.id)
      return {
        text: `You have no onboarding plan. ${reportsTo ? `**${reportsTo}**, your manager,` : 'A People admin'} can tell you what comes first.`,
      }
    }
    const page = work.link('My onboarding', 'training.home')
    if (!next.length)
      return { text: `You are ${plan.pct}% through, and nothing is yours to do right now: see ${page}.` }
    return {
      text: [
        `You are ${plan.pct}% through. Next:`,
        ...pointsOf(next, ({ title, due }) => `${title}${due && `, due ${shortDay(due, true)}`}`, page),
      ].join('\n'),
      found: plural(next.length, 'step'),
      isWritten: true,
    }
  },
})

const buddy = skill({
  name: 'own_buddy',
  title: 'Look who helps somebody to begin',
  module: 'training',
  by: 'training.me',
  asked: [
    'Who is my buddy?',
    'Who helps me in my first weeks?',
    'Whom can I ask as a new colleague?',
    'আমার বাডি কে?',
    'আমি নতুন, কাকে জিজ্ঞেস করব?',
    "Who is {who}'s buddy?",
    '{who} এর বাডি কে?',
  ],
  takes: { who: somebody('a new colleague whose buddy they ask for; without it, their own') },
  async run(work, { who = work.me }) {
    // Somebody who names no one, or names themselves, is answered from their own page. Only a
    // question about another person can meet a closed plan, so only that call goes through
    // whereOpen.
    const isOwn = who.id === work.me.id
    const found = isOwn ? await work.ask('training.me') : await whereOpen(work.ask('onb.plan', who.id))
    const whose = isOwn ? 'your' : `${who.name}’s`
    if (!found)
      return { text: `You can't see who ${whose} buddy is: that is open to their manager and People admins.` }
    // Also reached when there is no plan at all. The profile is then asked for the manager, so
    // that the answer still names somebody to turn to if it can.
    if (!found.plan?.buddy && !found.plan?.manager) {
      const { reportsTo } = await work.ask('people.get', who.id)
      return {
        text: `Nobody is named as ${whose} buddy.${reportsTo ? ` ${isOwn ? 'Your' : 'Their'} manager is **${reportsTo}**.` : ''}`,
      }
    }
    // At least one of buddy and manager is there from here on. A plan with a manager but no buddy
    // says that no buddy is named and then gives the manager.
    const { buddy, buddyId, manager } = found.plan
    return {
      text: [
        buddy
          ? `${upperFirst(whose)} buddy is ${work.person(buddyId, buddy)}.`
          : `No buddy is named for ${isOwn ? 'you' : who.name}.`,
        manager && `${isOwn ? 'Your' : 'Their'} manager is **${manager}**.`,
      ]
        .filter(Boolean)
        .join(' '),
    }
  },
})

export const skills = [joiners, progress, nextStep, buddy]
