/*
 * Lets the user write a resolution in their own words, for the board or for a general meeting. The
 * two decisions spread the same base object, which supplies the title, the wording and the check
 * for missing answers, and then add their own fields, note and minute. The user's text is escaped
 * and otherwise used as the resolution itself, with no standard opening put in front.
 */
import { lowerFirst } from '../../words'
import { answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { DecisionSpec } from '../decision'
import { escapePaperLines } from '../paper-text'
import { choice, REASON_FIELD } from './questions'
import { phrase } from './wording'

const TITLE = { key: 'title', label: "What it's about", kind: 'text' } as const
const TEXT = {
  key: 'text',
  label: 'The resolution',
  kind: 'long',
  placeholder: 'RESOLVED THAT …',
} as const

/** What the general and the board's own resolution have in common. */
const OWN = {
  name: 'Something else',
  group: 'other',
  title: answers => answerText(answers, 'title') || 'Resolution',
  // An empty answer shows the field's placeholder, so the draft has visible text where the
  // resolution will go; missing still reports it as unwritten.
  wording: answers => escapePaperLines(answerText(answers, 'text')) || TEXT.placeholder,
  missing: answers => {
    if (!answerText(answers, 'title')) return 'What is it about?'
    return answerText(answers, 'text') ? '' : 'Write the resolution.'
  },
} satisfies Partial<DecisionSpec>

export const ownBoardResolution: DecisionSpec = {
  ...OWN,
  key: 'custom',
  desc: 'Write the resolution yourself.',
  body: 'board',
  extract: true,
  // A function here, not a fixed flag, because the user decides. Anything but "yes", including no
  // answer, leaves circulation open.
  meetingOnly: answers => answerText(answers, 'meetingOnly') === 'yes',
  asks: [
    { ...TITLE, placeholder: 'Opening a branch office in Chattogram' },
    { ...TEXT, hint: 'Write it in the present tense: RESOLVED THAT … be and is hereby …' },
    {
      ...choice('meetingOnly', 'Needs a meeting', ['no', 'yes']),
      hint: "Borrowing, investments, guarantees and contracts directors are interested in can't go by circulation (BSS-6).",
    },
  ],
  note: answers => `The Board is asked to consider ${matter(answers)}.`,
  minute: answers => `The Board considered ${matter(answers)}.`,
}

export const ownGeneralResolution: DecisionSpec = {
  ...OWN,
  key: 'gm-custom',
  desc: 'Write the resolution yourself, ordinary or special.',
  body: 'general',
  special: 'ask',
  asks: [TITLE, TEXT, REASON_FIELD],
  // The reason is optional; when it is empty, neither the space nor the extra full stop is added.
  note: answers => {
    const reason = phrase(answers, 'reason')
    return `The members are asked to consider ${matter(answers)}.${reason && ` ${reason}.`}`
  },
  minute: answers => `The meeting considered ${matter(answers)}.`,
}

/**
 * Falls back to "the matter", so the notes and minutes of both decisions remain full sentences
 * before a title is given.
 */
const matter = (answers: DecisionAnswers) => lowerFirst(phrase(answers, 'title')) || 'the matter'
