/*
 * Takes a message that names a work item and lists steps, and prepares one save per step, each a
 * child of that item. stepsTold splits the message at its colon: what stands before it, less the
 * words of the request, names the item, and what follows is the list. The run then finds the item
 * once, stepsIn cuts the list into titles, and addStep makes an act with its own undo for each
 * title.
 */
import type { ItemDetail } from '../../../model/projects/item'
import { writtenSo } from '../../assistant'
import { leftIn } from '../../kernel/as-seen'
import { act, MADE, needed, skill, someText, undoBy, type Work } from '../../kernel/skill'
import { itemToChange, WHICH_ITEM } from './find-item'
import { isSeenOutside, whoSees } from './who-sees-item'

/** "Packing list - break it into steps: get carton sizes, draft the marks, buyer ok" */
export const addSteps = skill({
  name: 'item_steps',
  title: 'Add steps to a work item',
  module: 'projects',
  by: 'projects.issue.save',
  asked: [
    'Add steps to the task {item}: {steps}',
    'Break the task {item} into steps: {steps}',
    '{item} কাজে ধাপ যোগ করো: {steps}',
  ],
  hears: stepsTold,
  readsAll: stepsTold,
  takes: { ...WHICH_ITEM, steps: needed(someText('the steps, one after the other'), 'Which steps?') },
  async run(work, { steps, ...which }) {
    const item = await itemToChange(work, which)
    return {
      acts: await Promise.all(stepsIn(steps).map(title => addStep(work, item, title))),
      isWritten: true,
    }
  },
})

/**
 * A message without a colon, without a word for steps before it, or opening like a question gives
 * undefined. “Packing list - break it into steps: …” loses “break it” and “into steps”, then the
 * dash, and leaves the item “Packing list”. If nothing is left, item is omitted rather than passed
 * empty. An “and” parts two steps only where the head says two, or after an earlier comma, so “cut
 * and sew” alone stays one step.
 */
function stepsTold(text: string) {
  const { head = '', steps } = LISTED.exec(text)?.groups ?? {}
  if (!steps || !SAYS_STEPS.test(head) || ASKS.test(head)) return undefined
  const item = head.replaceAll(AROUND_ITEM, ' ').replace(JOINED_TO_IT, '').trim()
  return {
    ...(item && { item }),
    steps: steps.replace(TWO.test(head) ? /,? (?:and|ar|আর) /iu : LAST_OF_LIST, ', '),
  }
}

/** "Two steps under …: fabric price and making cost" */
const TWO = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:two|both|2|dui(?: ?ta)?|duita|দুই(?:টা)?|দুটো?|২(?:টা)?)(?![\\p{L}\\p{M}])',
)
/** "Measure, photo and mail": the last of them */
const LAST_OF_LIST = /(?<=,[^,;\n]{2,80}?),? (?:and|ar|আর) (?=[^,;\n]+$)/iu

/**
 * The head can't hold a colon, so the first one splits the message and later ones stay in the
 * steps. The s flag lets the list run over several lines.
 */
const LISTED = /^(?<head>[^:?]{4,120}?)\s*:\s*(?<steps>\S.*?)[\s.।]*$/su
/**
 * Shared by SAYS_STEPS and AROUND_ITEM, so a word that marks a message as a list of steps is also
 * cut from the item's name.
 */
const STEP = '(?:(?:sub-?|sub )(?:task|item)|step|dhap|check-?list|ধাপ|স্টেপ|সাবটাস্ক)(?:e?s|gul[ao]|গুলো|গুলা)?'
const SAYS_STEPS = writtenSo(`(?<![\\p{L}\\p{M}])${STEP}(?![\\p{L}\\p{M}])`)
const ASKS = writtenSo(
  '^(?:what|which|who|how|when|why|is|are|does|do|tell|message|ask|remind|notify|note|comment)(?!\\p{L})',
)

/** All that is to be done with the item, and not what it is called. */
const AROUND_ITEM = new RegExp(
  [
    '^(?:(?:please|pls|can you|and|also|now) )+',
    `(?:add|put|make|create|write) (?:(?:an?|the|these|this|some|new|following|more|\\d|two|three|four|five) )*${STEP}(?: (?:to|for|in|under|on|of))?(?: the(?= ))?`,
    `(?:(?:break|split|divide|cut) (?:(?:it|this|that)(?= ))?|(?:it )?(?:down )?(?:in ?to) (?:(?:an?|the|these|some|small|smaller|\\d|two|three|four|five) )*${STEP})`,
    `(?:(?: (?:er|r|এর))? (?:niche|moddhe|নিচে|মধ্যে)| (?:ke|te|er|e|r)|(?:কে|তে| এর|ের| এ|ে|র)(?: (?:নিচে|মধ্যে))?)? (?:(?:ei|ekta|koyekta|notun|\\d|এই|একটা|কয়েকটা|নতুন) )*${STEP}(?: ?(?:e|ে|এ))?(?: (?:add|jog|bhag|vag|যোগ|ভাগ|অ্যাড|এড))?(?: (?:kor|d|কর|দ)[\\p{L}\\p{M}]*)*$`,
    `(?<![\\p{L}\\p{M}])${STEP}(?: (?:for|of|to|under))?(?![\\p{L}\\p{M}])`,
  ]
    .join('|')
    .normalize('NFKC'),
  'giu',
)
/**
 * The g flag lets one replace trim both ends.
 */
const JOINED_TO_IT = /^[\s,;–-]*(?:(?:the|my|our|down) )?|(?:[\s,;–-]|(?<= )(?:it|this|that|down)$)+$/giu

/** "Get carton sizes, draft the marks, and buyer ok", or one in each line */
const stepsIn = (text: string) =>
  text
    .split(/\s*(?:[,;\n।]|(?:^|\s)(?:\d[.)]|->))\s*/u)
    .map(step => step.replace(/^(?:(?:and|then|finally|ar|tarpor|আর|তারপর|[-*•]) )+/iu, '').trim())
    .filter(Boolean)
    .slice(0, MOST_STEPS)
/**
 * Of a list of 14 steps, the first 12 are added.
 */
const MOST_STEPS = 12

/**
 * The step takes its team, project and milestone from the item, and its assignee too. If nobody
 * has the item, the step goes to whoever asks, and then only isSeenOutside can make it weigh as
 * danger.
 */
async function addStep(work: Work, item: ItemDetail, title: string) {
  const { id: parentId, key, teamId, projectId, milestoneId } = item
  const { teams } = await work.ask('projects.boot')
  const team = teams.find(({ id }) => id === teamId)
  const who = item.assigneeId ? { id: item.assigneeId, name: item.assigneeName } : work.me
  const step = { title, parentId, teamId, projectId, milestoneId, assigneeId: who.id }
  return act('projects.issue.save', [step], {
    title: `Add the step “${title}”`,
    details: [
      { k: 'Step', v: title },
      { k: 'Of', v: `${key} ${item.title}` },
      { k: 'For', v: who.name },
      { k: 'Who sees it', v: whoSees(team) },
    ],
    show: { page: 'projects.issue', params: { id: parentId } },
    // whoever it is for is told in these words, and whoever sees the team's work reads them
    ...((who.id !== work.me.id || isSeenOutside(team)) && { weight: 'danger' }),
    undo: {
      ...undoBy('projects.issue.delete', [MADE]),
      asLeft: leftIn('projects.issue', [MADE], ['title', 'stateId', 'assigneeId', 'comments', 'subIssues']),
    },
  })
}
