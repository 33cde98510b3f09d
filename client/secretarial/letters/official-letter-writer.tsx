/*
 * Joins the state of an official letter to its screen. The view is made from the book and the day,
 * and both the letter and its look work from it. With no letter in hand the side shows the list,
 * and choosing there brings up the form and the preview.
 */
import { useMemo } from 'react'
import { bookView } from '../../../model/secretarial/book-view'
import type { EditorProps } from '../late-editors'
import { LetterFinder } from './letter-finder'
import { LetterForm } from './letter-form'
import { LetterWorkplace } from './letter-workplace'
import { noticeRecipients } from './notice-recipients'
import { useLetter } from './use-letter'
import { useLook } from './use-look'

interface OfficialLetterWriterProps extends Omit<EditorProps<unknown>, 'start'> {
  template: string | undefined
}

export function OfficialLetterWriter({ template, ...editor }: OfficialLetterWriterProps) {
  const { book, today, onDone, onPerson, onRetryPictures } = editor
  // Made again only when the book or the day changes.
  const view = useMemo(() => bookView(book, today), [book, today])
  const writing = useLetter(template, view)
  const look = useLook(view)
  // Also undefined while somebody looks at the list again, so the preview goes too although the
  // letter is kept.
  const { inHand, choose } = writing
  // The request is the letter from inHand, whose signer is already settled, so it's issued with
  // the signer that the preview shows.
  return (
    <LetterWorkplace
      {...editor}
      title="Write a letter"
      view={view}
      look={look}
      letter={inHand && { ...inHand, request: inHand.letter }}
      recipients={inHand ? noticeRecipients(inHand, view) : []}
      side={
        inHand ? (
          <LetterForm
            inHand={inHand}
            writing={writing}
            view={view}
            look={look}
            onPerson={onPerson}
            onBook={onDone}
            onPictures={onRetryPictures}
          />
        ) : (
          <LetterFinder onPick={choose} />
        )
      }
    />
  )
}
