/*
 * Fetches the letter library and the audience together, then shows either a list of templates or
 * the workplace for the chosen one. Both answers are kept as one piece of state in OpenComposer. A
 * saved template or a changed letterhead is written into that state and comes back down as props,
 * so the picker and the letter work from the same data. Composer holds the draft, and whether the
 * draft has choices yet decides which of the two views stands there. When an issue is refused, the
 * same state is loaded again.
 */
import type { LetterAudience, LetterLibrary, LetterTemplate } from '../../../model/letters/letter'
import type { Letterhead } from '../../../model/letters/letterhead'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { Loading } from '../../ui/loading'
import { ErrorState } from '../../ui/states'
import { TemplateList } from '../templates/template-list'
import { TemplatePicker } from '../templates/template-picker'
import type { LetterPreset } from './letter-preset'
import { LetterWorkplace } from './letter-workplace'
import { useDraft } from './use-draft'

interface LetterComposerProps {
  /** none closes it */
  preset: LetterPreset | undefined
  onClose(): void
  onDone(): void
}

/** Makes letters from a template, for one person or several. */
export const LetterComposer = ({ preset, onClose, onDone }: LetterComposerProps) => (
  <DialogFor value={preset}>
    {(shown, open) => <OpenComposer preset={shown} open={open} onClose={onClose} onDone={onDone} />}
  </DialogFor>
)

interface OpenComposerProps extends LetterComposerProps {
  preset: LetterPreset
  open: boolean
}

function OpenComposer(props: OpenComposerProps) {
  // The two requests run side by side, and Promise.all fails as soon as one of them does. So there
  // is never a library without its audience, and one error state with one retry covers both.
  const { data, setData, error, reload } = useLoaded(
    async () => {
      const [library, audience] = await Promise.all([rpc('docs.letters'), rpc('docs.audience')])
      return { library, audience }
    },
    [],
    { live: false },
  )
  // Replaces the letterhead alone and copies the rest. While nothing is loaded, `was` is passed
  // through as it is, so a late call can't produce half a state.
  const keepLetterhead = (letterhead: Letterhead) =>
    setData(was => was && { ...was, audience: { ...was.audience, letterhead } })
  /** the list to choose from shows a template as it was saved */
  const keep = (saved: LetterTemplate) =>
    setData(
      was =>
        was && {
          ...was,
          library: {
            ...was.library,
            templates: was.library.templates.map(one => (one.key === saved.key ? saved : one)),
          },
        },
    )
  if (data)
    return (
      <Composer {...props} {...data} onRefused={reload} onTemplate={keep} onLetterhead={keepLetterhead} />
    )
  return (
    <FullScreenDialog open={props.open} onClose={props.onClose} title="New letter">
      {error ? <ErrorState error={error} retry={reload} /> : <Loading label="Opening the letter" />}
    </FullScreenDialog>
  )
}

interface ComposerProps extends OpenComposerProps {
  library: LetterLibrary
  audience: LetterAudience
  onRefused(): void
  onTemplate(template: LetterTemplate): void
  onLetterhead(letterhead: Letterhead): void
}

function Composer(props: ComposerProps) {
  const { library, audience, preset, open, onClose } = props
  // The draft lives here and not in the workplace, because the list below needs its `pick` before
  // there are any choices. Composer is rendered only with loaded data, so the hook can count on a
  // library and an audience.
  const draft = useDraft(library, audience, preset)
  if (draft.choices) return <LetterWorkplace {...props} draft={draft} choices={draft.choices} />
  return (
    <FullScreenDialog
      open={open}
      onClose={onClose}
      title="New letter"
      head={
        <TemplatePicker
          label="Choose a letter"
          templates={library.templates}
          groups={library.groups}
          onPick={draft.pick}
        />
      }
    >
      <div className="mx-auto flex h-full max-w-xl flex-col px-4 py-8">
        <h2 className="mb-4 font-semibold text-lg">What would you like to issue?</h2>
        <TemplateList templates={library.templates} groups={library.groups} onPick={draft.pick} />
      </div>
    </FullScreenDialog>
  )
}
