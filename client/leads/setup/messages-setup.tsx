/*
 * Lists the wording of each message with the sign-offs last, and opens one at a time in the
 * editor. All the wordings are a single draft in usePart: the editor's result is merged into it,
 * and the form's button saves the whole set. This component stays mounted while the editor shows,
 * so earlier unsaved changes are kept.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { Row } from '../../ui/layout'
import { type EditedMessage, MessageEditor } from './message-editor'
import type { PartProps } from './part-props'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { usePart } from './use-part'

/**
 * Shares the opened state with the ids of the purposes, so no purpose may have this id.
 */
const SIGNS = 'signs'

export function MessagesSetup({ setup, head, onSaved }: PartProps) {
  const { purposes, templates, defaults, signWa, signMail, defaultSign } = setup.sales
  const { value, change, form, save } = usePart(
    'messages',
    () => ({
      templates: Object.fromEntries(
        purposes.map(({ id }) => {
          // A purpose with nothing saved still gets an entry with two strings, so the fields have
          // a value from the start.
          const { subject = '', body = '' } = templates[id] ?? {}
          return [id, { subject, body }]
        }),
      ),
      ...{ signWa, signMail },
    }),
    { onSaved },
  )
  const [opened, setOpened] = useState('')
  const wordingOf = (id: string) => value.templates[id] ?? { subject: '', body: '' }

  if (opened) {
    const isSigns = opened === SIGNS
    const close = () => setOpened('')
    const take = (edited: EditedMessage) => {
      // The reverse of how first is filled below: subject carries the WhatsApp sign-off and body
      // the one for emails. The two places must change together.
      if (isSigns) change({ signWa: edited.subject, signMail: edited.body })
      else change({ templates: { ...value.templates, [opened]: edited } })
      close()
      toast('Changed. Save the messages to apply it.')
    }
    return (
      <MessageEditor
        title={isSigns ? 'Sign-offs' : (purposes.find(({ id }) => id === opened)?.label ?? 'Message')}
        backTo={head.title}
        isSigns={isSigns}
        first={isSigns ? { subject: value.signWa, body: value.signMail } : wordingOf(opened)}
        usual={isSigns ? { subject: defaultSign.wa, body: defaultSign.mail } : defaults[opened]}
        onDone={take}
        onClose={close}
      />
    )
  }
  // Spaces around the body don't make it your own words, but any difference in the subject does.
  // Without a default to compare with, the row says "Your words".
  const isUsual = (id: string) => {
    const [own, usual] = [wordingOf(id), defaults[id]]
    return usual && usual.subject === own.subject && usual.body.trim() === own.body.trim()
  }
  return (
    <SetupScreen {...head}>
      <SetupForm {...form} label="Save the messages" onSave={() => save(value, 'Messages saved.')}>
        <div data-tour="setup-form" className="overflow-clip rounded-lg border border-line bg-card">
          {purposes.map(({ id, label }) => (
            <MessageRow
              key={id}
              title={label}
              line={`${isUsual(id) ? 'Starting wording' : 'Your words'} · ${inOneLine(wordingOf(id).body, 160)}`}
              onOpen={() => setOpened(id)}
            />
          ))}
          <MessageRow
            title="Sign-offs"
            line={`Added under every WhatsApp and email · ${inOneLine(value.signWa, 60)}`}
            onOpen={() => setOpened(SIGNS)}
          />
        </div>
      </SetupForm>
    </SetupScreen>
  )
}

/**
 * Joins the lines before cutting, so blank lines don't use up the length: "Hi", an empty line and
 * "there" cut at 4 give "Hi t".
 */
const inOneLine = (text: string, longest: number) => text.replaceAll(/\s+/g, ' ').slice(0, longest)

const MessageRow = ({ title, line, onOpen }: { title: string; line: string; onOpen(): void }) => (
  <Row onClick={onOpen}>
    <span className="min-w-0 grow">
      <span className="block font-medium text-sm">{title}</span>
      <span className="block truncate text-compact text-muted">{line}</span>
    </span>
  </Row>
)
