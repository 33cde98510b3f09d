import { latinDigits } from '../../../../model/bangla-digits'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { FormInput } from '../../../ui/form/form-entries'
import { TipField } from '../../../ui/form/tip-field'
import type { BlockFieldsProps } from './block-editor-panel'

const SECONDS = { 15: '15 s', 30: '30 s', 60: '1 min', 90: '1.5 min', 120: '2 min', 180: '3 min' } as const
const lengths = (...seconds: (keyof typeof SECONDS)[]) => seconds.map(n => [n as number, SECONDS[n]] as const)

export function NumberFields({ block: { options = [] }, set }: BlockFieldsProps) {
  const [right = { t: '', ok: true }, near] = options
  return (
    <div className="grid grid-cols-2 gap-4">
      <TipField label="Right answer">
        <FormInput
          inputMode="decimal"
          value={right.t}
          placeholder="e.g. 2730"
          onChange={typed =>
            set({
              options: [
                { ...right, t: latinDigits(typed).replaceAll(/[^\d.-]/g, '') },
                ...(near ? [near] : []),
              ],
            })
          }
        />
      </TipField>
      <TipField
        label="Allowed difference"
        tip="Answers this close to the right one count as right. Leave empty for an exact match."
      >
        <FormInput
          inputMode="decimal"
          value={near?.t ?? ''}
          placeholder="0"
          onChange={typed => {
            const t = latinDigits(typed).replaceAll(/[^\d.]/g, '')
            set({ options: t ? [right, { ...near, t }] : [right] })
          }}
        />
      </TipField>
    </div>
  )
}

const WORDS = { short: [30, 100], medium: [60, 200], long: [150, 400] } as const
type Length = keyof typeof WORDS

export function WrittenFields({ block: { words = [60, 200] }, set }: BlockFieldsProps) {
  const chosen = (Object.keys(WORDS) as Length[]).find(key => WORDS[key][0] === words[0])
  return (
    <div>
      <TipField
        label="Length"
        tip="Shown as a word counter. Answers outside the range can still be sent; reviewers see the count."
      >
        <ChoicePills<Length>
          label="Length"
          items={[
            ['short', 'Short'],
            ['medium', 'Medium'],
            ['long', 'Long'],
          ]}
          {...(chosen && { value: chosen })}
          onChange={key => set({ words: [...WORDS[key]] })}
        />
      </TipField>
      <p className="mt-1.5 text-compact text-muted">
        {words[0]} to {words[1]} words
      </p>
    </div>
  )
}

export function RecordingFields({ block, set, tries }: BlockFieldsProps) {
  const { type, prepSec = 0, attempts = 0 } = block
  const isVideo = type === 'video'
  const { answerSec = isVideo ? 90 : 120 } = block
  const size = isVideo ? Math.max(1, Math.round((answerSec / 120) * 8)) : 1
  return (
    <>
      <TipField label="Time to think first">
        <ChoicePills
          label="Time to think first"
          items={[[0, 'None'] as const, ...lengths(15, 30, 60)]}
          value={prepSec}
          onChange={n => set({ prepSec: n })}
        />
      </TipField>
      <TipField label="Longest answer">
        <ChoicePills
          label="Longest answer"
          items={isVideo ? lengths(30, 60, 90, 120) : lengths(60, 120, 180)}
          value={answerSec}
          onChange={n => set({ answerSec: n })}
        />
      </TipField>
      <TipField
        label="Tries"
        tip="They can re-record until they run out of tries. Only the last one is kept. “Job” follows the job's setting on the Review tab."
      >
        <ChoicePills
          label="Tries"
          items={[[0, `Job (${tries})`] as const, ...[1, 2, 3].map(n => [n, String(n)] as const)]}
          value={attempts}
          onChange={n => set({ attempts: n || undefined })}
        />
      </TipField>
      <p className="text-compact text-muted">
        Recorded in the browser{isVideo && ' at 480p'}, about {size} MB. They can upload a file instead.
      </p>
    </>
  )
}

export function TypingFields({ block, set }: BlockFieldsProps) {
  const { lang = 'en', limitSec = block.answerSec ?? 60, targetWpm = 25, minAccuracy = 90 } = block
  return (
    <>
      <TipField label="Language">
        <ChoicePills<'en' | 'bn'>
          label="Language"
          items={[
            ['en', 'English'],
            ['bn', 'বাংলা'],
          ]}
          value={lang}
          onChange={next => set({ lang: next })}
        />
      </TipField>
      <div className="grid grid-cols-3 gap-3">
        <TipField label="Time">
          <ChoicePills
            dropdown
            label="Time"
            items={lengths(30, 60, 90, 120)}
            value={limitSec}
            onChange={n => set({ limitSec: n })}
          />
        </TipField>
        <TipField
          label="Words a minute"
          tip="Full points when both targets are met, half when both are within 80%. Office jobs in Bangladesh usually ask for 25–35. Bangla typing never turns anyone down; it flags for the reviewer."
        >
          <ChoicePills
            dropdown
            label="Words a minute"
            items={[15, 20, 25, 30, 35, 40, 50].map(n => [n, String(n)] as const)}
            value={targetWpm}
            onChange={n => set({ targetWpm: n })}
          />
        </TipField>
        <TipField label="Accuracy">
          <ChoicePills
            dropdown
            label="Accuracy"
            items={[80, 85, 90, 95, 98].map(n => [n, `${n}%`] as const)}
            value={minAccuracy}
            onChange={n => set({ minAccuracy: n })}
          />
        </TipField>
      </div>
    </>
  )
}

const FILE_TYPES = [
  ['pdf,doc', 'Documents'],
  ['image,pdf', 'Images or PDF'],
  ['pdf,image,audio,video,doc', 'Any'],
] as const

export function UploadFields({ block: { accept }, set }: BlockFieldsProps) {
  const known = FILE_TYPES.some(([types]) => types === accept)
  return (
    <TipField label="File types">
      <ChoicePills<string>
        label="File types"
        items={FILE_TYPES}
        value={known && accept ? accept : FILE_TYPES[0][0]}
        onChange={types => set({ accept: types })}
      />
    </TipField>
  )
}
