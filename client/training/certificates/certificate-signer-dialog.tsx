/*
 * Edits the signature and the seal mark that a company's certificates carry, with a live preview
 * above the fields. The form copies the saved settings into its own state, and each change goes
 * through the preview at once but reaches the server only on save. A signature is drawn, uploaded
 * or typed, and the chosen way decides which of them counts. Pictures are sent only if they differ
 * from the saved ones, and removed ones are named separately. After a save the server's settings
 * go to onSaved and the dialog closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { type CertificateSettings, certificatePreviewOf } from '../../../model/training/certificate'
import { rpc } from '../../core/rpc'
import { extractSignatureInk, SignaturePad } from '../../signing'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { useSaving } from '../../ui/form/use-saving'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { mergeClasses } from '../../ui/merge-classes'
import { CertificateArt } from './certificate-art'

interface CertificateSignerDialogProps {
  open: boolean
  /**
   * The settings as saved. The form starts from them and later compares its pictures with them to
   * see what is new.
   */
  settings: CertificateSettings
  onClose(): void
  onSaved(next: CertificateSettings): void
}

/** Who signs all of the company's certificates, and the mark in their seal. */
export const CertificateSignerDialog = ({ open, ...form }: CertificateSignerDialogProps) => (
  <FormModal
    open={open}
    onClose={form.onClose}
    wide
    title="Who signs certificates"
    desc="Set once. Every course's certificate uses it, and you can change it any time. Certificates already given keep the signature they had."
  >
    <SignerForm {...form} />
  </FormModal>
)

type Way = 'draw' | 'upload' | 'type'

const ABOUT: Record<Way, string> = {
  draw: 'Use a finger, pen or mouse. Clear to start again.',
  upload: 'The paper behind it is removed, so only the ink shows.',
  type: "Shown in the certificate's script.",
}

/** The seal's centre is dark. */
const GOLD = { red: 227, green: 201, blue: 140 }

/**
 * The preview needs a course, though these settings belong to none in particular. The satisfies
 * check holds this object to what certificatePreviewOf takes, so a change there shows up when the
 * types are checked.
 */
const ANY_COURSE = {
  ...{ kind: 'course', title: 'Course title', summary: '', passMark: 0 },
  ...{ lessons: [], blocks: [], rules: { cert: { noScore: true, noTime: true } } },
} satisfies Parameters<typeof certificatePreviewOf>[0]

function SignerForm({ settings, onClose, onSaved }: Omit<CertificateSignerDialogProps, 'open'>) {
  const [name, setName] = useState(settings.name)
  const [title, setTitle] = useState(settings.title)
  // Falls back to the name, so that the typed signature starts equal to it and follows it while
  // the name is edited.
  const [typed, setTyped] = useState(settings.typed || settings.name)
  const [sig, setSig] = useState(settings.sig)
  // Kept apart from sig, so drawing doesn't overwrite the saved or uploaded picture, and going
  // back to Upload still shows that one.
  const [drawn, setDrawn] = useState('')
  const [mark, setMark] = useState(settings.mark)
  // A saved picture opens on Upload, even if it was once drawn, because that is where it can be
  // seen and removed. Without a picture a typed signature opens on Type, and with neither the form
  // starts on Draw.
  const [way, setWay] = useState<Way>(settings.sig ? 'upload' : settings.typed ? 'type' : 'draw')
  const saving = useSaving()
  // The picture that counts for the chosen way. Draw falls back to sig until something is drawn,
  // so choosing it alone loses nothing. Type gives an empty text, which makes a save drop the
  // saved picture.
  const picked = { draw: drawn || sig, upload: sig, type: '' }[way]
  // The typed text counts only when the way is Type, and then there is no picture, so what is
  // saved has at most one kind of signature.
  const signed = { name: name.trim(), title, typed: way === 'type' ? typed : '' }

  // An empty content can mean unchanged or removed, and the without list tells the two apart. With
  // a saved signature left alone and the mark removed, both contents are empty and without is
  // ['mark']. A new picture sends the part of its data address after the comma.
  const save = () =>
    saving.save(
      () =>
        rpc(
          'cert.settings.save',
          {
            ...signed,
            without: [...(picked ? [] : ['sig' as const]), ...(mark ? [] : ['mark' as const])],
          },
          contentOf(picked, settings.sig),
          contentOf(mark, settings.mark),
        ),
      next => {
        toast.success('Saved. New certificates use this signature.')
        // Hands on what the server returned, not the state of the form.
        onSaved(next)
        onClose()
      },
    )
  return (
    <DialogForm {...saving} onSave={save} onClose={onClose}>
      <CertificateArt
        certificate={certificatePreviewOf(
          ANY_COURSE,
          { ...settings, ...signed, sig: picked, mark },
          'Their name',
        )}
      />
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Their name">
          <FormInput
            value={name}
            maxLength={80}
            placeholder="Full name"
            onChange={next => {
              // Compares with the name before this change, so the typed signature follows only
              // while the two are the same. From 'Ann' and 'Ann', typing 'Anna' changes both. If
              // the signature reads 'A. Lee', it stays when the name changes.
              if (typed === name) setTyped(next)
              setName(next)
            }}
          />
        </Field>
        <Field label="Title">
          <FormInput
            value={title}
            maxLength={80}
            placeholder="For example: Founder, Head of People"
            onChange={setTitle}
          />
        </Field>
      </div>
      <LabelledField label="Signature" isSmall>
        <ChoicePills<Way>
          label="How to add the signature"
          items={[
            ['draw', 'Draw'],
            ['upload', 'Upload'],
            ['type', 'Type'],
          ]}
          value={way}
          onChange={setWay}
        />
        <div className="mt-3">
          {way === 'draw' && <SignaturePad isLive onDone={setDrawn} />}
          {way === 'upload' && (
            <PictureChoice
              picture={sig}
              about="A photo or scan of the signature on white paper"
              what="signature"
              read={extractSignatureInk}
              onChange={setSig}
            />
          )}
          {way === 'type' && (
            <FormInput
              aria-label="Typed signature"
              value={typed}
              maxLength={60}
              placeholder="Type the name"
              onChange={setTyped}
            />
          )}
          <p className="mt-2 text-compact text-muted">{ABOUT[way]}</p>
        </div>
      </LabelledField>
      <LabelledField
        label="Seal mark"
        hint="The centre of the gold seal. Your logo's symbol works best, dark on white or clear. Without one it shows your first letter."
        isSmall
      >
        <PictureChoice
          picture={mark}
          about="Your first letter stands there"
          what="seal mark"
          isOnInk
          read={url => extractSignatureInk(url, GOLD)}
          onChange={setMark}
        />
      </LabelledField>
    </DialogForm>
  )
}

interface PictureChoiceProps {
  /**
   * An address that an image can show, or an empty text while there is none.
   */
  picture: string
  what: string
  /** stands there while there is none */
  about: string
  /** lies on the dark centre of the seal */
  isOnInk?: boolean
  /** what is kept of a picture, whose address it gets */
  read(url: string): Promise<string>
  /**
   * Gets the picture that read made, or an empty text when the picture is removed.
   */
  onChange(picture: string): void
}

/**
 * Shows a picture with buttons to replace and remove it. It keeps no picture of its own: the
 * parent holds it, and what is kept of a new file is up to read.
 */
function PictureChoice({ picture, what, about, isOnInk, read, onChange }: PictureChoiceProps) {
  const choose = async (file: File) => {
    // The address keeps the file reachable until it is revoked, so it must stay valid for as long
    // as read works on it.
    const url = URL.createObjectURL(file)
    try {
      // If read fails, onChange isn't called and the earlier picture stays, with a message beside
      // it.
      onChange(await read(url))
    } catch {
      toast.error("That image couldn't be read. Use a PNG or JPG.")
    }
    // Reached after success and after failure, as the catch doesn't leave the function. Revoking
    // before the await ends could take the file away while it is read.
    URL.revokeObjectURL(url)
  }
  const { pick, picker } = useFilePicker('image/png,image/jpeg', choose)
  return (
    <div className="flex flex-wrap items-center gap-3 rounded-lg border border-line p-3">
      <span
        className={mergeClasses(
          'grid h-16 min-w-0 grow place-items-center rounded-md px-3 text-compact',
          isOnInk ? 'bg-[#1E0A4C] text-[#E3C98C]' : 'bg-[#FCFBF8] text-[#5E5A66]',
        )}
      >
        {picture ? <img src={picture} alt={`The ${what}`} className="max-h-14 max-w-full" /> : about}
      </span>
      <Button
        variant="outline"
        size="sm"
        aria-label={`${picture ? 'Replace' : 'Upload'} the ${what}`}
        onClick={pick}
      >
        {picture ? 'Replace' : 'Upload'}
      </Button>
      {picture && (
        <Button variant="ghost" size="sm" aria-label={`Remove the ${what}`} onClick={() => onChange('')}>
          Remove
        </Button>
      )}
      {picker}
    </div>
  )
}

/** Of a new picture; the one that is saved stays without being sent again. */
const contentOf = (picture: string, saved: string) =>
  picture && picture !== saved ? (picture.split(',')[1] ?? '') : ''
