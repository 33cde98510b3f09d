/*
 * Picks questions to start a conversation with, by page and by what the person may do. promptsFor
 * takes the first group that fits the page key, and openTo drops what the reader can't use; if
 * nothing is left, the last group steps in, filtered the same way. The order of PAGE_PROMPTS
 * therefore matters twice: the first match wins, and the last row is the fallback.
 */
import type { Boot } from '../../../model/shell/boot'
import type { Need } from '../../core/client-module'
import { meets } from '../../core/needs'

interface PagePrompts {
  /**
   * Beginnings, not whole keys: 'docs.' takes 'docs.inbox'. One without a dot, such as 'leads',
   * also takes a page of exactly that name.
   */
  pages: string[]
  /**
   * A plain string is offered to everyone on the page; the object form is for one with conditions.
   */
  prompts: (string | Prompt)[]
}

interface Prompt {
  text: string
  /**
   * Checked by meets against the person: either a role such as 'manager' or a permission such as
   * 'notify'.
   */
  need?: Need
  /** wants something changed: not where the assistant only answers */
  changes?: true
}

/** Suggestions for a new conversation, by how page keys begin; the last ones are for every other page. */
export const PAGE_PROMPTS: PagePrompts[] = [
  {
    pages: ['time.'],
    prompts: [
      "Who's off this week?",
      { text: "Approve the leave requests waiting for me if they don't clash with anyone", changes: true },
      'Show attendance problems this month',
      'How much leave do I have left?',
    ],
  },
  {
    pages: ['leads'],
    prompts: [
      'Which leads should I call today?',
      'Summarise my pipeline this month',
      "Which leads haven't been touched in 7 days?",
      "Assign today's new leads fairly",
    ],
  },
  {
    pages: ['projects.'],
    prompts: [
      "What's on my plate this week?",
      "What's blocked or overdue?",
      { text: 'Write a status update for my project', need: 'member', changes: true },
      { text: 'Move my finished items to Done', changes: true },
    ],
  },
  {
    pages: ['compliance'],
    prompts: [
      "What's due in the next 30 days?",
      {
        text: 'Remind owners of overdue tasks',
        changes: true,
        need: { permission: 'notify' },
      },
      'Summarise our compliance health',
      'What does a trade licence renewal need in Bangladesh?',
    ],
  },
  {
    pages: ['documents.'],
    prompts: [
      { text: 'Sort everything waiting in To sort', changes: true },
      'Which documents expire in the next 60 days?',
      'Find our latest trade licence',
      { text: 'Which staff are missing an NID on file?', need: 'admin' },
    ],
  },
  {
    pages: ['docs.'],
    prompts: [
      { text: "Which notices haven't been read yet?", need: 'manager' },
      { text: 'Remind people about unread documents', need: 'manager', changes: true },
      { text: "Draft a notice about next week's holiday", need: 'manager', changes: true },
    ],
  },
  {
    pages: ['people.'],
    prompts: [
      'Summarise the team by department',
      'Who joined in the last 90 days?',
      { text: 'Who is still finishing joining?', need: 'manager' },
      'Who reports to me?',
    ],
  },
  {
    pages: ['hiring.'],
    prompts: [
      'Which applicants need a decision?',
      "Summarise each open job's pipeline",
      "Who's interviewing this week?",
    ],
  },
  {
    pages: ['training.'],
    prompts: [
      'Who is behind on onboarding?',
      'Which courses are waiting for my review?',
      'Summarise onboarding progress',
    ],
  },
  {
    pages: ['incentives.'],
    prompts: ["Summarise this month's incentives", 'Which statements have open questions?'],
  },
  {
    pages: ['insights', 'home'],
    prompts: [
      'What needs my attention today?',
      { text: 'Summarise this week across the company', need: 'member' },
      { text: "Who's off today?", need: 'member' },
      "What's overdue?",
    ],
  },
]

/**
 * Both conditions of a prompt are decided from this: need from the boot data, changes from
 * isAnswered.
 */
interface Reader {
  boot: Boot
  /** the assistant only answers them */
  isAnswered: boolean
}

/** What this person can ask on a page: never what would be refused. */
export function promptsFor(page: string, reader: Reader) {
  // The dot keeps like names apart: 'documents.hub' doesn't begin with 'docs.'. A page that fits
  // no group gives undefined, which openTo turns into an empty list.
  const own = PAGE_PROMPTS.find(({ pages }) => pages.some(begin => page.startsWith(begin)))
  // The fallback is filtered like the page's own group, so it can't offer what the reader would be
  // refused either.
  const [first = [], others = []] = [own, PAGE_PROMPTS.at(-1)].map(row => openTo(reader, row))
  // A member on 'docs.inbox' loses all three prompts of that group, as each needs a manager, and
  // gets the last group instead, with "What's overdue?" among others. That group has plain strings
  // in it, so the result is never empty.
  return first.length ? first : others
}

const openTo = ({ boot, isAnswered }: Reader, row: PagePrompts | undefined) =>
  (row?.prompts ?? []).flatMap(prompt => {
    // flatMap filters and maps in one go: a returned string is kept as one item, and an empty list
    // leaves nothing behind.
    if (typeof prompt === 'string') return prompt
    const { text, need, changes } = prompt
    // Either condition is enough to drop a prompt. 'Move my finished items to Done' goes for a
    // reader who only gets answers, whatever their role.
    return (changes && isAnswered) || !meets(need, boot.me, boot) ? [] : text
  })
