import type { RichDoc } from '../rich/rich-doc'

/** What Vexo looks at in a contract, in the order in which it is offered. */
export const ASSIST_ACTIONS = [
  {
    id: 'spelling',
    label: 'Fix spelling and grammar',
    hint: 'British English. Bangla, names and amounts are left alone.',
  },
  {
    id: 'structure',
    label: 'Format and structure',
    hint: 'Title, headings, clause numbers, a table for pay.',
  },
  {
    id: 'fields',
    label: 'Suggest fields',
    hint: 'Names, amounts and dates that fill in for each person.',
  },
  {
    id: 'law',
    label: 'Check Bangladesh labour law',
    hint: "What's missing or below the law, with clauses to add.",
  },
] as const
export type AssistAction = (typeof ASSIST_ACTIONS)[number]['id']

/** A small change to a contract's text, which only the person puts in. */
export interface AssistChange {
  id: string
  action: AssistAction
  label: string
  why: string
  /** the text as it is */
  before: string
  /** as it would read, with fields as their key in double braces */
  after: string
  /** ticked at first */
  on: boolean
  /** a model's idea, or one of the rules */
  from: 'vexo' | 'rules'
  op: AssistOperation
}

export type AssistOperation =
  | { t: 'heading'; level: number }
  | { t: 'center' | 'table' | 'list' | 'kind' | 'insert' }
  | { t: 'field'; find: string; key: string }
  | { t: 'words'; find: string; to: string }

/** What of the law a text is held against, as it is told to whoever reads that nothing was found. */
export const LAW_TOPICS = {
  probation: 'probation',
  hours: 'working hours and days off',
  overtime: 'overtime pay',
  casual: 'casual leave',
  sick: 'sick leave',
  festival: 'festival holidays',
  maternity: 'maternity leave',
  payday: 'payday',
  notice: 'notice',
  dismissal: 'dismissal',
}
export type LawTopic = keyof typeof LAW_TOPICS

/** What the law asks of a text. */
export type LawItem = {
  id: string
  title: string
  explain: string
  /** what to write, or the words in question */
  detail?: string
  cite: string
  /** nobody is sure of it without the official text */
  confirm: boolean
  /** the change that adds a clause for it */
  change?: string
} & (
  | { status: 'flag'; severity: 'high' | 'review' | 'gap' }
  | { status: 'missing'; type: 'required' | 'recommended' }
)

/** A contract being looked through, or a letter being written. */
export interface AssistJob {
  status: 'running' | 'done' | 'failed'
  /** parts of the text */
  done: number
  total: number
  /** why it failed */
  error: string
  changes: AssistChange[]
  law: LawItem[]
  report: AssistReport
  /** the letter */
  result?: RichDoc
}

export interface AssistReport {
  /** what could not be judged, as no model took part; empty where one did */
  limits: string
  /** whether the text was held against the law, which only employment contracts are */
  isHeldToLaw?: boolean
  /** the kind of contract that the text reads as */
  kindLabel?: string
  /** why it ended before the end of the text */
  stats?: { stopped: string }
  /** the letter's name */
  label?: string
  /** the kind of contract to set; empty for none */
  kind?: string
  /** the fields that the letter uses */
  fields?: string[]
  /** what was added as the law asks for it */
  added?: string[]
  /** what is filled in by hand */
  placeholders?: string[]
}

export interface LetterChoice {
  letters: { id: string; label: string }[]
  /** left to a lawyer */
  refused: { id: string; label: string; why: string }[]
  /** why no model writes along; empty where one does */
  obstacle: string
}

export const LONGEST_NOTES = 600

/** What a letter leaves to be filled in by hand: "[Last working day]". */
export const GAP_PATTERN = /\[([a-z][^\]<]{2,40})\]/gi
