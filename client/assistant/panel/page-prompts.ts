import type { Boot } from '../../../model/shell/boot'
import type { Need } from '../../core/client-module'
import { isAdmin, leads } from '../../core/needs'

interface PagePrompts {
  pages: string[]
  prompts: (string | { text: string; need: Need })[]
}

/** Suggestions for a new conversation, by how page keys begin; the last ones are for every other page. */
export const PAGE_PROMPTS: PagePrompts[] = [
  {
    pages: ['time.'],
    prompts: [
      "Who's off this week?",
      "Approve the leave requests waiting for me if they don't clash with anyone",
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
      'Write a status update for my project',
      'Move my finished items to Done',
    ],
  },
  {
    pages: ['compliance'],
    prompts: [
      "What's due in the next 30 days?",
      {
        text: 'Remind owners of overdue tasks',
        need: ({ compliance = [] }) => compliance.includes('notify'),
      },
      'Summarise our compliance health',
      'What does a trade licence renewal need in Bangladesh?',
    ],
  },
  {
    pages: ['documents.'],
    prompts: [
      'Sort everything waiting in To sort',
      'Which documents expire in the next 60 days?',
      'Find our latest trade licence',
      { text: 'Which staff are missing an NID on file?', need: isAdmin },
    ],
  },
  {
    pages: ['docs.'],
    prompts: [
      { text: "Which notices haven't been read yet?", need: leads },
      { text: 'Remind people about unread documents', need: leads },
      { text: "Draft a notice about next week's holiday", need: leads },
    ],
  },
  {
    pages: ['people.'],
    prompts: [
      'Summarise the team by department',
      'Who joined in the last 90 days?',
      { text: 'Who is still finishing joining?', need: leads },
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
      'Summarise this week across the company',
      "Who's off today?",
      "What's overdue?",
    ],
  },
]

/** What this person can ask on a page: never what they have no access to. */
export function promptsFor(page: string, boot: Boot | undefined) {
  const own = PAGE_PROMPTS.find(({ pages }) => pages.some(begin => page.startsWith(begin)))
  const [first = [], others = []] = [own, PAGE_PROMPTS.at(-1)].map(row => openTo(boot, row))
  return first.length ? first : others
}

const openTo = (boot: Boot | undefined, row: PagePrompts | undefined) =>
  (row?.prompts ?? []).flatMap(prompt => {
    if (typeof prompt === 'string') return prompt
    return boot && prompt.need(boot.me, boot) ? prompt.text : []
  })
