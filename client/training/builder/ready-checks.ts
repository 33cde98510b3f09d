/*
 * Turns a course into pairs of a label and whether it is met, in the order they are shown. Four
 * checks apply to any course; up to three more join when there are questions, tests or a
 * certificate to sign, so nobody is asked for something their course doesn't use.
 */
import { blockProblems } from '../../../model/training/blocks'
import type { CertificateSettings } from '../../../model/training/certificate'
import type { Course } from '../../../model/training/course'
import { blocksOf, familyOf, isAutoMarked } from '../../../model/training/lessons'

/** Each check that concerns this course. */
export function readyChecks(
  { title, passMark, lessons, blocks, rules }: Course,
  signer?: Pick<CertificateSettings, 'name'>,
) {
  const questions = blocks.filter(isAutoMarked)
  const tests = lessons.filter(({ test }) => test)
  // An empty list passes, which is why both uses below also look at the length.
  const isSound = (some: typeof blocks) => some.every(block => !blockProblems(block).length)
  const checks = [
    { label: 'It has a title', ok: title.trim() !== '' },
    {
      label: 'Every lesson has something in it',
      ok: lessons.every(({ id }) => blocksOf(blocks, id).length > 0),
    },
    {
      label: 'It checks understanding (a question, scenario or task)',
      ok: blocks.some(block => familyOf(block) !== 'teach'),
    },
    questions.length > 0
      ? { label: 'Every question has a right answer marked', ok: isSound(questions) }
      : { label: 'No empty blocks', ok: blocks.length > 0 && isSound(blocks) },
  ]
  if (questions.length > 0) checks.push({ label: 'It has a pass mark (open Rules)', ok: passMark > 0 })
  if (tests.length > 0)
    checks.push({
      label: 'Every checkpoint test has questions marked automatically',
      ok: tests.every(({ id }) => blocksOf(questions, id).length > 0),
    })
  // Without signer settings the check is left out instead of counting as missing.
  if (signer && !rules.cert?.off)
    checks.push({ label: 'Someone signs its certificate (Certificate)', ok: signer.name !== '' })
  return checks
}
