/*
 * Shows a dialog in which a drawn figure is put together, or a photo is picked and cropped, for
 * one person. The outer component supplies the modal and its wording, while the inner one holds
 * the draft: figure, hairstyle tab and picked photo. The preview and the parts picker read that
 * same draft, so a choice shows at once but isn't stored yet. Only the calls from usePictureSaving
 * write anything, and they close the dialog when they succeed.
 */
import { Camera, Shuffle } from 'lucide-react'
import { useId, useRef, useState } from 'react'
import { firstName } from '../../../model/names'
import type { Gender } from '../../../model/people/face'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { useFace, useFigureMaker } from '../../ui/faces'
import { FIGURE_BACKGROUNDS } from '../../ui/figures'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { FileInput } from '../../ui/form/file-input'
import { FormModal } from '../../ui/form/form-modal'
import { Spinner } from '../../ui/spinner'
import { firstFigure, pickRandom, randomFigure, shavenUnlessMan, tabOf } from './figure-parts'
import { FigurePartsPicker } from './figure-parts-picker'
import { PhotoCropDialog } from './photo-crop-dialog'
import { usePictureSaving } from './use-picture-saving'

interface CharacterChooserProps {
  open: boolean
  person: { id: string; name: string }
  /**
   * Changes the wording alone; whose picture is written depends on person.id.
   */
  isOwn: boolean
  onClose(): void
}

/** How somebody shows everywhere in the app: as a figure of their choice, or in a photo. */
export function CharacterChooser({ open, ...chooser }: CharacterChooserProps) {
  const { person, isOwn, onClose } = chooser
  const first = firstName(person.name)
  const face = useFace(person.id)
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="xl"
      title={`Choose ${isOwn ? 'your' : `${first}'s`} character`}
      desc={`It stands for ${isOwn ? 'you' : first} across VexoKX: in chat, on items, in lists. ${
        face?.hasPhoto
          ? 'Or keep showing the photo, or upload a new one.'
          : 'Or upload a photo: it shows instead of the character.'
      }`}
    >
      <Chooser {...chooser} />
    </FormModal>
  )
}

function Chooser({ person, isOwn, onClose }: Omit<CharacterChooserProps, 'open'>) {
  const face = useFace(person.id)
  const maker = useFigureMaker()
  // With no face known, the id serves as the seed, so there is still something to draw from.
  const seed = face?.seed ?? person.id
  // Read once, on mount, so a face that changes later doesn't overwrite the draft. The hairstyle
  // picks the tab; the gender counts only when no tab has that hair.
  const [tab, setTab] = useState<Gender>(() => tabOf(face?.fig ?? {}, face?.gender ?? ''))
  // Needs the tab from the line above: a stored beard is dropped here if that tab doesn't allow
  // one.
  const [figure, setFigure] = useState(() =>
    shavenUnlessMan(face?.fig ?? firstFigure(face?.gender ?? ''), tab),
  )
  // A picked photo that waits to be cropped; cancelling the crop sets it back to undefined and
  // leaves the figure as it was.
  const [photo, setPhoto] = useState<File>()
  const { busy, saveFigure, dropFigure, savePhoto } = usePictureSaving(person.id, isOwn, onClose)

  // Stays on the tab in view, except that Neutral is the empty string and so counts as no
  // preference: from there the result may land on any of the three tabs. Tab and figure are set
  // together, so the new hair is among the tiles shown.
  const surprise = () => {
    const gender = tab || pickRandom<Gender>(['', 'f', 'm'])
    setTab(gender)
    setFigure(randomFigure(gender))
  }

  // Without a maker nothing can be drawn, so saving and Surprise are off and a spinner takes the
  // preview's place. The preview forces use to 'figure', which keeps the character visible even
  // while Photo is selected. A beard is stripped once more on saving, in case the draft holds one
  // that its tab doesn't allow.
  return (
    <DialogForm
      busy={busy}
      error=""
      disabled={!maker}
      aside={
        face?.fig && (
          <Button variant="ghost" className="sm:mr-auto" disabled={busy} onClick={dropFigure}>
            Use the one chosen for {isOwn ? 'me' : 'them'}
          </Button>
        )
      }
      onSave={() => saveFigure(shavenUnlessMan(figure, tab))}
      onClose={onClose}
    >
      <div className="grid items-start gap-x-8 gap-y-6 sm:grid-cols-[208px_minmax(0,1fr)]">
        <div className="grid justify-items-center gap-4 sm:sticky sm:top-0">
          {maker ? (
            <img
              src={maker(seed, '', { ...figure, use: 'figure' })}
              alt={isOwn ? 'your character' : `${firstName(person.name)}'s character`}
              className="size-24 rounded-full sm:size-30"
            />
          ) : (
            <span className="grid size-24 place-items-center rounded-full bg-surface sm:size-30">
              <Spinner />
            </span>
          )}
          {face?.hasPhoto && (
            <ChoicePills
              label="What shows"
              items={[
                ['figure', 'Character'],
                ['photo', 'Photo'],
              ]}
              value={figure.use ?? 'figure'}
              onChange={use => setFigure({ ...figure, use })}
            />
          )}
          <div className="flex gap-2">
            <PhotoButton disabled={busy} onPick={setPhoto} />
            <Button variant="outline" size="sm" disabled={busy || !maker} onClick={surprise}>
              <Shuffle />
              Surprise
            </Button>
          </div>
          <Backgrounds value={figure.bg} onChange={bg => setFigure({ ...figure, bg })} />
        </div>
        <FigurePartsPicker
          figure={figure}
          tab={tab}
          seed={seed}
          maker={maker}
          isOwn={isOwn}
          onChange={(changed, gender = tab) => {
            // The picker names a gender only when a tab was clicked; for a changed part the
            // default keeps the current tab.
            setFigure(changed)
            setTab(gender)
          }}
        />
      </div>
      <DialogFor value={photo}>
        {(file, open) => (
          <PhotoCropDialog
            open={open}
            file={file}
            onCancel={() => setPhoto(undefined)}
            onDone={cropped => savePhoto(cropped, figure)}
          />
        )}
      </DialogFor>
    </DialogForm>
  )
}

/**
 * The visible button stands in for a hidden file input and clicks it through the ref, so the
 * browser's own file control never shows. Only the first picked file is passed on.
 */
function PhotoButton({ disabled, onPick }: { disabled: boolean; onPick(photo: File): void }) {
  const input = useRef<HTMLInputElement>(null)
  return (
    <>
      <Button variant="outline" size="sm" disabled={disabled} onClick={() => input.current?.click()}>
        <Camera />
        Photo
      </Button>
      <FileInput
        ref={input}
        hidden
        accept="image/jpeg,image/png,image/webp"
        onPick={([photo]) => onPick(photo)}
      />
    </>
  )
}

/**
 * Real radio inputs, so arrow keys and screen readers work as in any radio group. Colours are kept
 * without the leading #, which is added for the style alone; with no value, none is checked.
 */
function Backgrounds({ value, onChange }: { value?: string; onChange(color: string): void }) {
  // A name of its own keeps these radios from joining another group on the page.
  const group = useId()
  return (
    <fieldset className="grid grid-cols-6 gap-2">
      <legend className="sr-only">Background</legend>
      {FIGURE_BACKGROUNDS.map(color => (
        <input
          key={color}
          type="radio"
          name={group}
          aria-label={`Background ${color}`}
          checked={color === value}
          onChange={() => onChange(color)}
          className="size-6 cursor-pointer appearance-none rounded-full ring-violet ring-offset-2 ring-offset-card checked:ring-2"
          style={{ backgroundColor: `#${color}` }}
        />
      ))}
    </fieldset>
  )
}
