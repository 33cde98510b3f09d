/*
 * Words three decisions for a general meeting that touch the company's constitution: raising the
 * authorised capital, changing the name and altering the Articles. Each turns its answers into a
 * title, a note, a minute and a resolution, and says what is still missing. The capital decision
 * also reads the present capital, nominal value and issued shares from the view and works out
 * numbers of shares from them. The decision on the Articles picks among three wordings by the kind
 * of change, which also settles whether a new text is asked for.
 */
import { answerNumber, answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import type { BookView } from '../book-view'
import type { DecisionSpec } from '../decision'
import { escapePaper, escapePaperLines } from '../paper-text'
import { amountInWords, formatTk, groupIN, REGISTRAR, RESOLVED } from '../phrases'
import { choice, chosen, REASON_FIELD } from './questions'
import { paragraphs, phrase, shareCount, written } from './wording'

export const increaseCapital: DecisionSpec = {
  key: 'gm-capital',
  name: 'Increase the authorised capital',
  desc: 'Special resolution by practice; Forms IV and VIII in 15 days.',
  body: 'general',
  group: 'shares',
  special: 'ask',
  asks: [
    { key: 'authorised', label: 'New authorised capital (Tk)', kind: 'money' },
    {
      ...REASON_FIELD,
      placeholder: 'to allow the allotment of shares to new investors in the coming seed round',
    },
    {
      key: 'clause',
      label: 'Clause of the Memorandum',
      kind: 'text',
      // A function, because USUAL_CLAUSE is declared further down: read directly while the module
      // loads, it would throw. The wording falls back on the same clause if the field was emptied.
      def: () => USUAL_CLAUSE,
      hint: 'Where the capital is written; usually clause V.',
    },
    { key: 'article', label: 'Article of the Articles (optional)', kind: 'text', optional: true },
  ],
  title: answers => `Increase of the authorised capital to ${formatTk(newCapital(answers))}`,
  note: (answers, view) => {
    const { authorised, nominal } = view.s
    // Without a nominal value the division into shares is left out, which also avoids dividing by
    // zero. A capital of Tk 10,00,000 in shares of Tk 10 reads as 1,00,000 shares.
    const division = nominal
      ? `, divided into ${groupIN(authorised / nominal)} shares of ${formatTk(nominal)} each`
      : ''
    return `The authorised capital is ${formatTk(authorised)}${division}, of which ${groupIN(view.issued)} shares have been issued. The Board proposes to increase it to ${newCapitalAndWhy(answers)}.`
  },
  minute: (answers, view) =>
    `The Chairman explained that the authorised capital was ${formatTk(view.s.authorised)}, of which ${groupIN(view.issued)} shares had been issued, and that the Board proposed to increase it to ${newCapitalAndWhy(answers)}.`,
  wording: (answers, view) => {
    const present = view.s.authorised
    const raised = newCapital(answers)
    const article = phrase(answers, 'article')
    // The word "Article" is taken off if it was typed, as the sentence supplies its own: both "5"
    // and "Article 5" give "Article 5". The clause is treated the same way below.
    const ofArticles =
      article && ` and Article ${article.replace(/^article\s+/i, '')} of the Articles of Association`
    // Three share counts have to add up. From Tk 10,00,000 to Tk 15,00,000 at Tk 10 each, they are
    // 1,00,000 before, 1,50,000 after and 50,000 created. For the last, the word "new" is put in
    // at the first space, after the number.
    return `${RESOLVED} the authorised share capital of the Company be and is hereby increased from ${formatTk(present)} ${dividedInto(view, present)} to ${formatTk(raised)} (${amountInWords(raised)}) ${dividedInto(view, raised)}, by the creation of ${newShares(view, raised - present)} ranking pari passu with the existing shares, and that clause ${phrase(answers, 'clause').replace(/^clause\s+/i, '') || USUAL_CLAUSE} of the Memorandum of Association${ofArticles} be altered accordingly.`
  },
  effects: answers => [
    `Changes the authorised capital in the company book to ${formatTk(newCapital(answers))}.`,
  ],
  filings: () => ['iv'],
  // The present capital must be known, as the resolution states the step from the old figure to
  // the new. The new one has to be higher; an equal one is refused too, since it would create no
  // shares.
  missing: (answers, { s }) => {
    if (!s.authorised) return 'Record the present authorised capital in Company first.'
    return newCapital(answers) > s.authorised ? '' : `Give a new figure above ${formatTk(s.authorised)}.`
  },
}

const USUAL_CLAUSE = 'V'
/**
 * Stands in where the book has no nominal value, so that the resolution can still state numbers of
 * shares.
 */
const USUAL_NOMINAL = 10

const newCapital = (answers: DecisionAnswers) => answerNumber(answers, 'authorised')

const newCapitalAndWhy = (answers: DecisionAnswers) =>
  `${formatTk(newCapital(answers))} ${phrase(answers, 'reason') || 'to allow further allotments'}`

/** "divided into 1,00,000 ordinary shares of Tk 10 each" */
const dividedInto = (view: BookView, capital: number) => {
  // Used both as divisor and as the printed value of a share, so the count and the price in the
  // phrase belong together.
  const nominal = view.s.nominal || USUAL_NOMINAL
  return `divided into ${escapePaper(shareCount(view, capital / nominal))} of ${formatTk(nominal)} each`
}

/** "50,000 new ordinary shares" */
const newShares = (view: BookView, capital: number) =>
  escapePaper(shareCount(view, Math.max(0, capital) / (view.s.nominal || USUAL_NOMINAL))).replace(
    ' ',
    ' new ',
  )

export const changeName: DecisionSpec = {
  key: 'gm-name',
  name: "Change the company's name",
  desc: 'Special resolution; needs RJSC approval.',
  body: 'general',
  group: 'company',
  special: true,
  asks: [
    { key: 'newName', label: 'New name', kind: 'text', hint: 'Clear the name with RJSC first.' },
    REASON_FIELD,
  ],
  title: answers => `Change of name to ${answerText(answers, 'newName') || '[new name]'}`,
  note: answers =>
    `The Board proposes to change the name of the Company to ${newNameAndWhy(answers)}. The name has been cleared with ${REGISTRAR}.`,
  minute: answers =>
    `The Chairman explained that the Board proposed to change the name of the Company to ${newNameAndWhy(answers)}, and that the name had been cleared with ${REGISTRAR}.`,
  wording: (answers, view) => {
    // The present name appears twice in the resolution: as the name given up, and as the one to be
    // replaced throughout the Memorandum and Articles.
    const present = escapePaper(view.legal)
    return `${RESOLVED}, subject to the approval of ${REGISTRAR}, the name of the Company be changed from ${present} to ${written(answers, 'newName', 'new name')}, and that the name ${present} wherever it occurs in the Memorandum and Articles of Association be replaced by ${phrase(answers, 'newName', 'new name')}.`
  },
  // A reminder, not a change to the book: the resolution is subject to approval, so the old name
  // stays in use until that has come.
  effects: () => ['After RJSC approves, change the company name in the company record and the letterhead.'],
  missing: answers => (answerText(answers, 'newName') ? '' : "What's the new name?"),
}

function newNameAndWhy(answers: DecisionAnswers) {
  const reason = phrase(answers, 'reason')
  return phrase(answers, 'newName', 'new name') + (reason && `, ${reason}`)
}

const REPLACED = 'replaced by'
const ADDED = 'added as a new article'
const DELETED = 'deleted'
/**
 * These words are both the options shown and the keys by which the resolution finds its wording.
 * The list must stand above changeArticles, which reads it while the module loads. Being const, it
 * keeps the three exact words in its type instead of widening to string.
 */
const CHANGES = [REPLACED, ADDED, DELETED] as const

export const changeArticles: DecisionSpec = {
  key: 'gm-articles',
  name: 'Change the Articles',
  desc: 'Special resolution; Form VIII in 15 days.',
  body: 'general',
  group: 'company',
  special: true,
  asks: [
    { key: 'article', label: 'Article', kind: 'text', placeholder: 'Article 45' },
    choice('how', 'Change', CHANGES),
    {
      key: 'newText',
      label: 'New wording',
      kind: 'long',
      // A deletion has no new text, so the field is hidden for it, and missing doesn't ask for it
      // either.
      show: answers => changeOf(answers) !== DELETED,
    },
    REASON_FIELD,
  ],
  title: answers => `Alteration of ${withWord(answerText(answers, 'article')) || THE_ARTICLES}`,
  // An empty article stays empty in withWord, so the fallback applies and the sentence speaks of
  // the Articles as a whole.
  note: answers => {
    const reason = phrase(answers, 'reason')
    return `The Board proposes to alter ${withWord(phrase(answers, 'article')) || THE_ARTICLES}${reason && ` ${reason}`}.`
  },
  minute: answers => {
    const reason = phrase(answers, 'reason')
    return `The Chairman explained the proposed alteration of ${withWord(phrase(answers, 'article')) || THE_ARTICLES}${reason && `, ${reason}`}.`
  },
  wording: answers => {
    // The word "Article" is put before an answer that begins with a digit: "45" becomes "Article
    // 45", while "Article 45" stays as it is.
    const article = withWord(phrase(answers, 'article', 'Article'))
    const newText = `"${escapePaperLines(answerText(answers, 'newText')) || '[new wording]'}"`
    // All three wordings are built and the chosen one is then picked by its key, so each must cope
    // with missing answers. A new kind of change needs an entry here as well as in CHANGES.
    return {
      [REPLACED]: paragraphs(
        `${RESOLVED} ${article} of the Articles of Association of the Company be and is hereby replaced by the following:`,
        newText,
      ),
      [ADDED]: paragraphs(
        `${RESOLVED} the Articles of Association of the Company be and are hereby altered by adding the following as ${article}:`,
        newText,
      ),
      [DELETED]: `${RESOLVED} ${article} of the Articles of Association of the Company be and is hereby deleted.`,
    }[changeOf(answers)]
  },
  missing: answers => {
    if (!answerText(answers, 'article')) return 'Which article?'
    return changeOf(answers) === DELETED || answerText(answers, 'newText') ? '' : 'Give the new wording.'
  },
}

/**
 * May stand below its users, because they read it inside functions that run after the module has
 * loaded.
 */
const THE_ARTICLES = 'the Articles of Association'

/** "Article 45", also where only its number was typed */
const withWord = (article: string) => article.replace(/^(?=\d)/, 'Article ')

const changeOf = (answers: DecisionAnswers) => chosen(answers, 'how', CHANGES)
