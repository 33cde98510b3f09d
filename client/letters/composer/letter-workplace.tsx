/*
 * Joins the parts of one open letter: the template picker above, the form at the side, the letter
 * in the middle and the buttons below. The choices come from the draft, and `useComposer` turns
 * them into letters that the form, the view and the footer all read, so the three agree on who
 * gets what and what is still in the way. Pressing a button passes through the letterhead check
 * first, then through `send`, which gathers the choices and hands them to `useIssuing`. Success
 * calls `onDone` and closes the dialog; a refusal goes to `onRefused`.
 */
import { useState } from 'react'
import { isSameWording } from '../../../model/letters/compose-letter'
import type { LetterAudience, LetterLibrary, LetterTemplate } from '../../../model/letters/letter'
import type { Letterhead } from '../../../model/letters/letterhead'
import { CUSTOM_LETTER } from '../../../model/letters/requests'
import { MOST_DUE_LETTERS, MOST_LETTERS } from '../../../model/letters/sending'
import { firstName } from '../../../model/names'
import { Button } from '../../ui/button'
import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { mergeClasses } from '../../ui/merge-classes'
import { TemplatePicker } from '../templates/template-picker'
import { LetterForm } from './letter-form'
import type { LetterPreset } from './letter-preset'
import { LetterView } from './letter-view'
import { LetterheadQuestion, useLetterheadCheck } from './letterhead-question'
import { type Composer, useComposer } from './use-composer'
import type { Choices, useDraft } from './use-draft'
import { useIssuing } from './use-issuing'

interface LetterWorkplaceProps {
  library: LetterLibrary
  audience: LetterAudience
  preset: LetterPreset
  draft: ReturnType<typeof useDraft>
  choices: Choices
  open: boolean
  onClose(): void
  onDone(): void
  /** reads again what letters are made from: that may be why */
  onRefused(): void
  onTemplate(template: LetterTemplate): void
  onLetterhead(letterhead: Letterhead): void
}

/** The form at the left, and the letter that comes of it. */
export function LetterWorkplace(props: LetterWorkplaceProps) {
  const {
    library,
    audience,
    preset,
    draft,
    choices,
    open,
    onClose,
    onDone,
    onRefused,
    onTemplate,
    onLetterhead,
  } = props
  const { people, pick } = draft
  // The custom letter opens in the editor, but only for those who may edit. Everybody else gets
  // the preview, as they have no tabs to leave the editor with.
  const beginsInEditor = ({ key }: LetterTemplate) => key === CUSTOM_LETTER.key && library.canEdit
  // The argument counts for the first render only. Later picks set the state themselves, in
  // `onPick` below.
  const [isEditing, setEditing] = useState(beginsInEditor(choices.template))
  // The due day belongs to the template that the preset named. If somebody picks another one, the
  // day is dropped, and with it the limit goes back from MOST_DUE_LETTERS to MOST_LETTERS.
  const due = choices.template.key === preset.template ? preset.due : undefined
  const composer = useComposer({
    library,
    audience,
    choices,
    people,
    most: due ? MOST_DUE_LETTERS : MOST_LETTERS,
  })
  // The owner hears of the success before the dialog is told to close.
  const { progress, issue } = useIssuing({
    onDone: () => {
      onDone()
      onClose()
    },
    onRefused,
  })
  const { template } = choices
  const letterhead = useLetterheadCheck(audience.letterhead.drift)
  // `notify` comes from the button that was pressed, not from the choices: "Issue and download"
  // passes false even when bell and email are turned on. That also switches off `toSign`, since a
  // signature in the app is asked for only when people are notified. Body and subject are included
  // only where they differ from the template, so an unchanged letter is described by the
  // template's key and version alone. Unlike the due day, `requestId` is sent whichever template
  // is picked.
  const send = (notify: boolean) =>
    issue(
      {
        template: template.key,
        version: template.version,
        answers: choices.answers,
        fills: choices.fills,
        ...(!isSameWording(choices.body, template.body) && { body: choices.body }),
        ...(choices.subject !== template.subject && { subject: choices.subject }),
        signerId: composer.signerId,
        seal: choices.seal && Boolean(library.seal),
        note: choices.note,
        needsAck: choices.needsAck,
        notify,
        toSign: notify && choices.toSign,
        due,
        requestId: preset.requestId,
      },
      people,
      composer.isToBeRead,
    )
  return (
    <FullScreenDialog
      open={open}
      onClose={onClose}
      title="New letter"
      head={
        <TemplatePicker
          label={template.name}
          templates={library.templates}
          groups={library.groups}
          value={template.key}
          onPick={next => {
            // The editor state is worked out from `next`, because `choices` in this render still
            // holds the template that was there before.
            pick(next)
            setEditing(beginsInEditor(next))
          }}
        />
      }
      side={
        <LetterForm
          library={library}
          audience={audience}
          brief={preset.brief}
          drift={letterhead.drift}
          draft={draft}
          choices={choices}
          composer={composer}
        />
      }
      footer={
        <Footer
          composer={composer}
          choices={choices}
          progress={progress}
          onClose={onClose}
          onIssue={letterhead.check(send)}
        />
      }
    >
      <LetterView
        library={library}
        choices={choices}
        composer={composer}
        isEditing={isEditing}
        onEdit={setEditing}
        onChange={draft.set}
        onSaved={saved => {
          // Template, body and subject are set together. The wording then equals its template
          // again, so the "Changed for this letter" buttons go away and the next issue carries the
          // saved version without a body of its own. The second call updates the library that the
          // picker reads.
          draft.set({ template: saved, body: saved.body, subject: saved.subject })
          onTemplate(saved)
        }}
      />
      <LetterheadQuestion
        check={letterhead}
        library={library}
        audience={audience}
        onSend={send}
        onLetterhead={onLetterhead}
      />
    </FullScreenDialog>
  )
}

interface FooterProps {
  composer: Composer
  choices: Choices
  /** what happens to the letters just now, if anything */
  progress: string
  onClose(): void
  onIssue(notify: boolean): void
}

/**
 * Offers one button when somebody else has to read the letter first, otherwise two. Sending needs
 * more than issuing does: notices must be turned on, and at least one recipient must be able to
 * sign in. Letters for people who are all offline can still be issued and downloaded.
 */
function Footer({ composer, choices, progress, onClose, onIssue }: FooterProps) {
  const { letters, obstacle, isReady, arrives, example, isToBeRead } = composer
  // `obstacle` and `progress` are texts in which empty means nothing is in the way and nothing is
  // running. A running issue therefore blocks the buttons and stops a second press.
  const canIssue = isReady && !obstacle && !progress
  const [first] = letters
  // Three letters give "Send 3 letters", one gives "Send to" and the first name, none gives plain
  // "Send". While an issue runs, its progress takes the place of this label.
  const label =
    letters.length > 1
      ? `Send ${letters.length} letters`
      : first
        ? `Send to ${firstName(first.name)}`
        : 'Send'
  // Appears only when there is a letter and no obstacle; an obstacle takes its place in the status
  // line.
  const whatFollows = isToBeRead
    ? 'You typed part of it, so an owner or a People admin reads it before it gets this signature or seal.'
    : `Numbered when issued, like ${example}`
  return (
    <>
      <p
        role="status"
        className={mergeClasses(
          'min-w-0 grow text-compact text-muted max-sm:basis-full',
          obstacle && 'text-warn',
        )}
      >
        {obstacle || (first ? whatFollows : "Choose who it's for.")}
      </p>
      <Button variant="ghost" className="max-sm:hidden" onClick={onClose}>
        Cancel
      </Button>
      {isToBeRead ? (
        <Button disabled={!canIssue} onClick={() => onIssue(choices.notify)}>
          {progress || 'Ask them to send it'}
        </Button>
      ) : (
        <>
          <Button
            variant="outline"
            disabled={!canIssue}
            title="Number it, keep it in the register and their documents, and download it. No bell or email."
            onClick={() => onIssue(false)}
          >
            Issue and download
          </Button>
          <Button disabled={!canIssue || !choices.notify || !arrives} onClick={() => onIssue(true)}>
            {progress || label}
          </Button>
        </>
      )}
    </>
  )
}
