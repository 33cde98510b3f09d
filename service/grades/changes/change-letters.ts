/*
 * Gives approved grade changes their letters. `orderLetters` picks the template, takes the numbers
 * and queues one step for each change; the `grades.letter` job then writes each letter in
 * `prepare` and files it in `run`. A filed letter is noted on its grade entry, and one that can't
 * be written is told to whoever approved the change.
 */
import type { SplitPartCode } from '../../../model/grades/framework'
import type { ChangeKind } from '../../../model/grades/grade-change'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { Refusal } from '../../kernel/refusal'
import {
  type DecidedLetter,
  issueDecidedLetter,
  letterFor,
  numberLetters,
  writeDecidedLetter,
} from '../../letters'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { ladders } from '../frameworks/frameworks'
import { GradeEntries } from '../history/entries'
import type { Change } from './grade-changes'

/** What companies call those that they write themselves. */
const OWN_NAMES: Record<ChangeKind, string> = {
  promotion: 'Promotion letter',
  increment: 'Increment letter',
}

/**
 * Chosen just as `orderLetters` chooses it, so the name shown beforehand is that of the letter
 * that will go out, unless the templates change in between.
 */
export function changeLetter(call: ReadCall, kind: ChangeKind) {
  const { name, own } = letterFor(call, kind, OWN_NAMES[kind])
  return { name, own }
}

/**
 * What a step carries until it is run. `by` is an id, since the approver is looked up again then
 * and may be gone.
 */
interface Ordered {
  entry: string
  by: string
  letter: DecidedLetter
}

/** Each change gets its letter, written beside everything else: a year's increments make thousands of them. */
export function orderLetters(call: ChangeCall, approved: { change: Change; entry: string }[]) {
  const { byId } = everyone(call)
  // a change that counts already has given them their new title
  const titleBefore = ({ personId }: Change, entry: string) =>
    call.records(GradeEntries).need(entry).formerTitle ?? byId.get(personId)?.jobTitle ?? ''
  // Taken kind by kind, because each has its own template and its numbers are drawn for that
  // template.
  const steps = (['promotion', 'increment'] as const).flatMap(kind => {
    const ofKind = approved.filter(({ change }) => change.kind === kind)
    if (!ofKind.length) return []
    const ownName = OWN_NAMES[kind]
    const letter = letterFor(call, kind, ownName)
    // All numbers of a kind are drawn at once and matched by place: the first change gets the
    // first number.
    const refs = numberLetters(call, letter, ofKind.length)
    return ofKind.map(
      ({ change, entry }, place): Ordered => ({
        entry,
        by: call.me.id,
        letter: {
          template: letter.key,
          ownName,
          ref: refs[place] ?? '',
          personId: change.personId,
          formerTitle: titleBefore(change, entry),
          ...told(call, change),
        },
      }),
    )
  })
  const [first] = approved
  if (first) call.inSteps(gradeLetter, steps, { key: first.entry })
}

/** What the letter can say of the change. */
function told(call: ReadCall, { from, to, title, effective, pay, before }: Change) {
  // Salary, basic and allowances are put under `privateValues`, apart from the answers. The new
  // gross is in the answers too, as the letter's text tells it.
  const { levels } = ladders(call)
  const codeOf = (level: string) => levels.get(level)?.level.code ?? ''
  const answers = { newPosition: title, level: codeOf(from), newLevel: codeOf(to), effective }
  if (!pay) return { answers, privateValues: {} }
  const sum = (...codes: SplitPartCode[]) =>
    pay.lines.filter(({ code }) => codes.includes(code)).reduce((all, { amount }) => all + amount, 0)
  // Food has no field of its own in the letter, so it is added to the other allowances.
  const parts = {
    houseRent: sum('hra'),
    medicalAllowance: sum('medical'),
    conveyance: sum('conveyance'),
    otherAllowance: sum('food', 'other'),
  }
  // From 42,000 to 44,100 this is 2,100. Without earlier pay, or without a rise, it is 0 and
  // `increase` is left out.
  const rise = before ? pay.gross - before.gross : 0
  return {
    answers: {
      ...answers,
      newSalary: String(pay.gross),
      ...(rise > 0 && { increase: String(rise) }),
    },
    privateValues: Object.fromEntries(
      Object.entries({ grossSalary: pay.gross, basicSalary: pay.basic, ...parts })
        .filter(([, amount]) => amount > 0)
        .map(([key, amount]) => [key, String(amount)]),
    ),
  }
}

export const gradeLetter = job('grades.letter', {
  // The letter is written in the approver's name. A refusal, such as a field that nothing fills
  // in, becomes the message for them; another error is thrown on, so that it isn't mistaken for
  // something they could fill in.
  async prepare(call, { by, letter }: Ordered) {
    const writer = call.member(by)
    if (!writer) return { missing: "Whoever approved it isn't here any more." }
    try {
      return { written: await writeDecidedLetter(call.inNameOf(writer), letter) }
    } catch (error) {
      if (error instanceof Refusal) return { missing: error.message }
      throw error
    }
  },
  run(call, { entry, by, letter }) {
    // thousands take a while, and it may be taken back or replaced by now
    const { removed, isReplaced } = call.records(GradeEntries).get(entry) ?? {}
    // Checked here and not just when ordered, or somebody would get a letter about a change that
    // no longer stands.
    if (removed || isReplaced) return
    const { written, missing } = call.prepared
    const writer = call.member(by)
    if (written && writer) {
      // The document is issued first, as the entry keeps a reference to it. That reference is also
      // how the letter can be found again from the change.
      const document = issueDecidedLetter(call.inNameOf(writer), letter, written)
      call.records(GradeEntries).change(entry, { letter: document })
    } else
      notify(call, {
        to: by,
        kind: 'review',
        event: 'grades.unwritten',
        about: letter.personId,
        text: `The letter about ${everyone(call).nameOf(letter.personId)}'s new grade couldn't be written. ${missing}`,
        link: 'docs.sent',
      })
  },
})
