/*
 * Issues letters in two steps: it takes a reference number for each person, then sends the letter
 * with those numbers attached. The numbers live in a ref beside the question they were taken for,
 * so a failed sending can be repeated without taking more. Progress text is set before each step
 * and cleared at the end, whichever way it went. A letter that somebody reads first skips the
 * numbering and ends with a different message.
 */
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import type { IssuedLetter } from '../../../model/letters/sending'
import { plural } from '../../../model/words'
import { openFileData } from '../../core/open-file'
import { RpcError, rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'

type Letter = Omit<IssuedLetter, 'kind' | 'people'>

/** Numbers the letters and sends them. Numbers that were taken stay with them when somebody has to press again. */
export function useIssuing({ onDone, onRefused }: { onDone(): void; onRefused(): void }) {
  const { run } = useIdempotentSubmit()
  const [progress, setProgress] = useState('')
  // An empty question stands for nothing taken: a real one has at least a comma between the
  // template and the first person, so it can't match.
  const taken = useRef({ question: '', refs: [] as string[] })

  async function numbersFor(template: string, people: string[]) {
    // The order of people counts too, because numbers are handed out by place:
    // "employment,rafi,lipi" and "employment,lipi,rafi" are different questions.
    const question = [template, ...people].join()
    if (taken.current.question !== question) {
      const numbers = await rpc('docs.refs.take', template, people.length)
      taken.current = { question, refs: numbers.map(({ ref }) => ref) }
    }
    return people.map((personId, place) => ({ personId, ref: taken.current.refs[place] ?? '' }))
  }

  /** one that somebody reads first gets its number from them */
  async function issue(letter: Letter, people: string[], isToBeRead = false) {
    if (progress) return
    try {
      if (!isToBeRead) setProgress('Numbering…')
      const numbered = isToBeRead
        ? people.map(personId => ({ personId, ref: '' }))
        : await numbersFor(letter.template, people)
      setProgress(letter.notify ? 'Sending…' : 'Saving…')
      const { sent, refs, documents, isAsked } = await run(() =>
        rpc('docs.send', { ...letter, kind: 'letter', people: numbered }),
      )
      // Nothing was issued yet, so this has to return before the messages below, which read
      // numbers from refs.
      if (isAsked) {
        toast.success('Asked. You hear as soon as it is signed and sent, or why not.')
        return onDone()
      }
      const verb = letter.notify ? 'sent' : 'issued'
      // For several letters only: refs E/1, E/2 and E/3 give "E/1 to E/3". A single letter names
      // just its first ref.
      const numbers = `${refs[0]} to ${refs.at(-1)}`
      toast.success(
        sent === 1
          ? `${letter.notify ? 'Sent' : 'Issued'}: ${refs[0]}.`
          : documents.length
            ? `${plural(sent, 'letter')} ${verb}, ${numbers}.`
            : `${plural(sent, 'letter')} on their way, ${numbers}. You can leave meanwhile.`,
      )
      onDone()
      if (!letter.notify && sent === 1) await openIssued(documents[0] ?? '', people[0] ?? '')
    } catch (failure) {
      // they are on letters by now: those that are sent next need others
      if (failure instanceof RpcError && failure.code === 'stale') taken.current.question = ''
      toast.error(errorMessage(failure))
      onRefused()
    } finally {
      setProgress('')
    }
  }
  return { progress, issue }
}

const openIssued = async (document: string, person: string) =>
  openFileData(await rpc('docs.open', document, person))
