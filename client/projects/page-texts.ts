/**
 * Gives each listed page the title and one-line description it goes by, looked up by the same
 * `projects.…` keys that choose its content. A key without an entry gets the words of My work, so
 * callers never have to handle a missing text.
 */
interface PageText {
  title: string
  desc: string
}

/**
 * One object serves both as the entry for `projects.mywork` and as the fallback below, so the two
 * can't drift apart.
 */
const MY_WORK = { title: 'My work', desc: 'Everything waiting on you, from every part of VexoKX.' }

const PROJECTS_PAGE_TEXTS: Record<string, PageText> = {
  'projects.mywork': MY_WORK,
  'projects.issues': { title: 'Items', desc: "Every team's tasks, requests and problems in one list." },
  'projects.calendar': {
    title: 'Calendar',
    desc: "Every item, milestone and project date on its day. Pick a day to see what's due.",
  },
  'projects.list': { title: 'Projects', desc: 'Work toward one outcome by a date, split into milestones.' },
  'projects.goals': { title: 'Goals', desc: "What the company is aiming for, and whether it's on pace." },
  'projects.insights': { title: 'Work insights', desc: 'How the work is going, for what you can see.' },
  'projects.settings': {
    title: 'Teams and labels',
    desc: "Who's in each team, its statuses, and the labels everyone shares.",
  },
}

export const pageText = (page: string) => PROJECTS_PAGE_TEXTS[page] ?? MY_WORK
