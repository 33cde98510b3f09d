/** Suggestions for a new conversation, by how page keys begin; the last ones are for every other page. */
export const PAGE_PROMPTS = [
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
      'Remind owners of overdue tasks',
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
      'Which staff are missing an NID on file?',
    ],
  },
  {
    pages: ['docs.'],
    prompts: [
      "Which notices haven't been read yet?",
      'Remind people about unread documents',
      "Draft a notice about next week's holiday",
    ],
  },
  {
    pages: ['people.'],
    prompts: [
      'Summarise the team by department',
      'Who joined in the last 90 days?',
      'Who is still finishing joining?',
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

export const promptsFor = (page: string) =>
  (PAGE_PROMPTS.find(({ pages }) => pages.some(begin => page.startsWith(begin))) ?? PAGE_PROMPTS.at(-1))
    ?.prompts ?? []
