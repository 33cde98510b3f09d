/*
 * Turns the choices and the chosen people into finished letters, and works out what the form, the
 * view and the footer need to know about them. First it settles who signs and whether the seal is
 * used, since that decides whether somebody else must read the letter and which private fields may
 * be used. Then it asks for the private values, composes a letter for each person, and looks for
 * what is missing in the result. Everything is derived anew from the choices; the only states here
 * are the place in the letters and the missing details seen so far.
 */
import { useMemo, useState } from 'react'
import { isoDate } from '../../../model/dates'
import { checkLink, SAMPLE_CODE } from '../../../model/letters/check-link'
import {
  COMPANY_DETAIL_KEYS,
  composeLetter,
  isUnwritten,
  type LetterDraft,
  type MissingDetail,
  missingDetails,
  paperToSend,
  unprintableText,
  valuesFor,
} from '../../../model/letters/compose-letter'
import { fieldKeysOf, privateFieldCheck } from '../../../model/letters/field-values'
import type { LetterAudience, LetterLibrary } from '../../../model/letters/letter'
import { defaultSigner } from '../../../model/letters/sample-letter'
import { saysTypedWords } from '../../../model/letters/sending'
import { nowBd } from '../../core/bd-clock'
import { errorString } from '../../core/error-texts'
import { isUnanswered } from '../../core/rpc'
import { SERVICE_ORIGIN } from '../../core/service-origin'
import { useIsDesktop } from '../../ui/use-media'
import type { Choices } from './use-draft'
import { usePrivateValues } from './use-private-values'

interface ComposerInput {
  library: LetterLibrary
  audience: LetterAudience
  choices: Choices
  people: string[]
  /** how many go out at a time */
  most: number
}

/** The letters as they would go out now, and what still keeps them from it. */
export function useComposer({ library, audience, choices, people, most }: ComposerInput) {
  const { template, body, subject, answers, fills } = choices
  // Undefined means that the user signs, and the form gets 'me' for it.
  const by = signerOf(audience, choices)
  const seal = choices.seal ? library.seal : ''
  // Someone else's signature or the company's seal is at stake. Without either, the letter needs
  // no other reader.
  const isForOthers = Boolean(by || seal)
  /** whoever keeps the signatures and the seal reads it first, and sends it */
  const isToBeRead = isForOthers && !audience.canSign && saysTypedWords(template, choices)
  // The choices are passed along only for a letter that carries another's signature or the seal
  // and goes out without being read first.
  const { keys, blocked: keptBack } = privateFieldCheck(
    body,
    library,
    template.asks,
    isForOthers && !isToBeRead ? choices : undefined,
  )
  // a letter that somebody else issued may be opened to issue it again
  const blocked =
    keptBack ||
    (template.canIssue === false ? "You can't issue this letter. Ask an owner or a People admin." : '')
  // A blocked letter asks for nobody's private values: the list of people is emptied, while the
  // hook itself is still called in each render, as hooks must be.
  const hidden = usePrivateValues(template.key, blocked ? [] : people, keys)
  // what is only issued is printed, and signed in ink
  const toSign = choices.toSign && choices.notify
  // Puts the template's code in place of the first "NOC" in the sample number: "AB/NOC/7" with the
  // code "SAL" becomes "AB/SAL/7".
  const example = library.refExample.replace('NOC', template.code)

  const isFormBeside = useIsDesktop()

  // The memo keeps the same object while nothing in it changes. The letters below depend on it, so
  // a new object in each render would compose all of them again each time, even on turning a page.
  const draft = useMemo<LetterDraft>(
    () => ({ audience, fields: library.fields, template, body, subject, answers, fills, by, seal, toSign }),
    [audience, library.fields, template, body, subject, answers, fills, by, seal, toSign],
  )
  // Follows the order of `people`. An id that the audience doesn't have is skipped, so there can
  // be fewer letters than ids. Until the private values have arrived, letters are composed without
  // them, and `isReady` stays false.
  const letters = useMemo(() => {
    const link = library.verify ? checkLink(SERVICE_ORIGIN, SAMPLE_CODE) : ''
    return people.flatMap(id => {
      const person = audience.people.find(one => one.id === id)
      if (!person) return []
      const addressed = { person, privateValues: hidden.data?.[id], ref: example, day: isoDate(nowBd()) }
      const letter = composeLetter(draft, { ...addressed, checkLink: link })
      return [{ person, name: person.name, values: () => valuesFor(draft, addressed), ...letter }]
    })
  }, [draft, people, audience.people, hidden.data, example, library.verify])

  const [position, setPosition] = useState(0)
  // Keeps the place within the list when people are removed: position 4 with 3 letters left gives
  // 2, and with no letters it gives 0, where `shown` is undefined.
  const place = Math.min(position, Math.max(0, letters.length - 1))
  const shown = letters[place]
  const missing = missingDetails(draft, letters)
  const asked = new Set(template.asks.map(({ key }) => key))
  return {
    letters,
    isToBeRead,
    shown: shown && { ...shown, paper: paperToSend(shown, shown.name) },
    place,
    // Goes round at both ends. Adding the length keeps the sum from being negative: from place 0
    // of 3, one step back is (0 - 1 + 3) % 3 = 2. It starts from `place`, not from a position that
    // may lie past the end. Turning is offered only from two letters on, so the division by zero
    // doesn't come up.
    turn: (by: number) => setPosition((place + by + letters.length) % letters.length),
    signerId: by?.id ?? 'me',
    typed: useTypedDetails(
      // what couldn't be read isn't missing in their profile
      missing.filter(({ key }) => !asked.has(key) && (hidden.data || !keys.includes(key))),
      choices,
    ),
    obstacle: obstacleOf({
      missing,
      isUnwritten: isUnwritten(template, body),
      unprintable: [...new Set(letters.flatMap(letter => letter.unprintable))],
      asked,
      blocked,
      failed: hidden.failure,
      count: people.length,
      most,
      isFormBeside,
    }),
    /** whether anybody finds theirs in My documents */
    arrives: letters.some(({ person }) => !person.isOffline),
    isReady: letters.length > 0 && hidden.data !== undefined,
    example,
  }
}

export type Composer = ReturnType<typeof useComposer>

/**
 * Three cases: 'me' gives nobody, an id gives that signatory, and no id gives the default for this
 * template. An id that is no longer among the signatories also gives undefined, and so counts as
 * the user signing.
 */
function signerOf({ signatories }: LetterAudience, { signerId, template }: Choices) {
  if (signerId === 'me') return undefined
  return signerId
    ? signatories.find(({ id }) => id === signerId)
    : defaultSigner({ signatories }, template.key)
}

/** What is missing, and what was before it was typed: a field mustn't go while somebody writes in it. */
function useTypedDetails(missing: MissingDetail[], { template, body, fills }: Choices) {
  // Remembers details by template, since those of one template mean nothing to the next.
  const [seen, setSeen] = useState<{ template: string; details: MissingDetail[] }>({
    template: '',
    details: [],
  })
  const before = seen.template === template.key ? seen.details : []
  // Keeps the order in which the details first appeared, so fields don't jump about. A detail that
  // is missing now is taken in its fresh form, because the people it lists may have changed.
  const details = before.map(detail => missing.find(({ key }) => key === detail.key) ?? detail)
  const known = new Set(before.map(({ key }) => key))
  const added = missing.filter(({ key }) => !known.has(key))
  // Sets state during rendering, which React answers by rendering this component again at once. It
  // can't go on forever: the next time the template matches and the added keys are known, so the
  // condition is false.
  if (added.length || seen.template !== template.key)
    setSeen({ template: template.key, details: [...details, ...added] })
  const used = fieldKeysOf(body)
  const isMissing = new Set(missing.map(({ key }) => key))
  // A field stays while its detail is missing, or once something was typed in it and the wording
  // still uses it. An emptied field holds '' and not undefined, so clearing it doesn't remove it.
  const shown = [...details, ...added].filter(
    ({ key }) => isMissing.has(key) || (fills[key] !== undefined && used.includes(key)),
  )
  return {
    company: shown.filter(({ key }) => COMPANY_DETAIL_KEYS.includes(key)),
    people: shown.filter(({ key }) => !COMPANY_DETAIL_KEYS.includes(key)),
  }
}

interface Obstacles {
  missing: MissingDetail[]
  isUnwritten: boolean
  unprintable: string[]
  asked: Set<string>
  blocked: string
  failed: unknown
  count: number
  most: number
  /** else it stands above the letter */
  isFormBeside: boolean
}

/** Why the letters can't go out yet, in a sentence. */
function obstacleOf({
  missing,
  isUnwritten,
  unprintable,
  asked,
  blocked,
  failed,
  count,
  most,
  isFormBeside,
}: Obstacles) {
  // The order sets which reason is given, as only one is shown. A letter that may not be issued,
  // or values that didn't load, come first, since filling in fields wouldn't help there.
  if (blocked) return blocked
  if (failed)
    return isUnanswered(failed)
      ? `The private details didn't load. ${errorString(failed)}`
      : errorString(failed)
  if (count > most) return `Up to ${most} letters at a time. Send the rest in another batch.`
  // Splits the missing details in two: true gives the labels of the template's own questions,
  // false those of everything else. No labels join to an empty text, which the checks below take
  // as nothing missing.
  const labels = (isAsked: boolean) =>
    missing
      .filter(({ key }) => asked.has(key) === isAsked)
      .map(({ label }) => label)
      .join(', ')
  if (labels(true)) return `Fill in: ${labels(true)}.`
  if (labels(false)) return `Add ${labels(false).toLowerCase()} ${isFormBeside ? 'on the left' : 'above'}.`
  if (isUnwritten) return 'Write the letter first, in Edit.'
  // An empty text means that nothing stands in the way; the footer relies on that to enable its
  // buttons.
  return unprintable.length ? unprintableText(unprintable) : ''
}
