/*
 * Splits a sending to many into one job for each recipient and tells how far the jobs of a
 * template have come. A job carries the sender's id and a letter for one person: its first step
 * writes the letter, its second issues it in the sender's name or tells the sender that it failed.
 * The template's key groups the jobs, and progress is asked for by the same key.
 */
import type { IssuedLetter, IssuedLetters, LettersInWork } from '../../../model/letters/sending'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { Refusal } from '../../kernel/refusal'
import { mayCall } from '../../kernel/rights'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { issuableTemplate, letterTemplates } from '../templates/templates'
import { issueLetters } from './issue-letters'
import { writeLetters } from './write-letters'

interface Ordered {
  by: string
  letter: IssuedLetter
}

/** Letters to many are written one by one, in the name of whoever sent them: nobody waits for them. */
export function orderLetters(call: ChangeCall, letter: IssuedLetter): IssuedLetters {
  const { template, people } = letter
  // The letter is spread over these two below, so words that the sender typed win over the
  // template's.
  const { body, subject } = issuableTemplate(call, template)
  // all of them say what was read before they were sent, whatever becomes of the template meanwhile
  const words = { body, subject, ...letter, version: undefined }
  call.inSteps(
    orderedLetter,
    people.map(one => ({ by: call.me.id, letter: { ...words, people: [one] } })),
    { key: template },
  )
  // Nothing is issued yet, so there are no documents to name; the references came with the people.
  return { sent: people.length, refs: people.map(({ ref }) => ref), documents: [] }
}

export const orderedLetter = job('docs.letter', {
  async prepare(call, { by, letter }: Ordered) {
    const writer = writerOf(call, by)
    if (!writer) return { missing: "Whoever sent it can't send letters any more." }
    try {
      return { written: await writeLetters(call.inNameOf(writer), letter) }
    } catch (error) {
      // A refusal becomes a message to the sender, while any other error still makes the job fail.
      if (error instanceof Refusal) return { missing: error.message }
      throw error
    }
  },
  run(call, { by, letter }) {
    const { written, missing } = call.prepared
    // Asked again, since the sender may have lost the right after the letter was written; it isn't
    // issued then.
    const writer = writerOf(call, by)
    if (written && writer) issueLetters(call.inNameOf(writer), letter, written)
    else
      notify(call, {
        to: by,
        kind: 'documents',
        event: 'docs.unwritten',
        about: letter.people[0]?.personId,
        text: `The letter to ${everyone(call).nameOf(letter.people[0]?.personId)} couldn't be written. ${missing}`,
        link: 'docs.sent',
      })
  },
})

/** Whoever sent them, for as long as they could do so still. */
function writerOf(call: ReadCall, by: string) {
  const writer = call.member(by)
  return writer?.signIn && mayCall(call, writer, 'docs.send') ? writer : undefined
}

export const lettersInWork = (call: ReadCall): LettersInWork[] =>
  letterTemplates(call).flatMap(({ key, name }) => {
    const { total, done, failed } = call.progress(orderedLetter, key) ?? NOTHING
    // Failed letters count as dealt with: 30 done and 2 failed of 40 show as 32 of 40, and at 38
    // and 2 the template leaves the list.
    return done + failed < total ? { template: key, templateName: name, done: done + failed, total } : []
  })

/**
 * Stands in where no progress is known: 0 < 0 is false, so such a template isn't in work.
 */
const NOTHING = { total: 0, done: 0, failed: 0 }

export function isInWork(call: ReadCall, template: string) {
  const { total, done, failed } = call.progress(orderedLetter, template) ?? NOTHING
  return done + failed < total
}
