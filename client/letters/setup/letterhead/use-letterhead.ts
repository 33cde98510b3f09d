/*
 * Holds the state of the letterhead editor and the calls that store it. `saved` is the letterhead
 * as last answered by the server, while `design` and `use` run ahead of it until `save`. Uploads
 * and removals are stored straight away and pass through `keep`, which also tells the parent.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { LetterAudience } from '../../../../model/letters/letter'
import {
  type Letterhead,
  type LetterheadDesign,
  type LetterheadPart,
  letterheadDesignOf,
} from '../../../../model/letters/letterhead'
import { PICTURE_BYTES } from '../../../../model/letters/picture-sizes'
import type { LetterheadSlot } from '../../../../model/letters/setup-methods'
import { rpc } from '../../../core/rpc'
import { ask } from '../../../ui/ask'
import { useStep } from '../../../ui/form/use-saving'
import { saveLogo } from '../save-logo'
import { savePicture } from '../use-picture'

export type EditedLetterhead = ReturnType<typeof useLetterhead>

/** The letterhead as it's being changed. Pictures are kept at once, the design and what is used when it's saved. */
export function useLetterhead(audience: LetterAudience, onSaved: (letterhead: Letterhead) => void) {
  const [saved, setSaved] = useState(audience.letterhead)
  const [logo, setLogo] = useState(audience.company.logo)
  // Read from `audience` on the first render alone; a later `audience` doesn't overwrite what is
  // being edited.
  const [design, setDesign] = useState(() => letterheadDesignOf(audience.letterhead, audience.company))
  const [use, setUse] = useState(audience.letterhead.use)
  // The name given to `step` is what the components compare `busy` with: the slot, 'logo' or
  // 'save'.
  const { busy, step } = useStep()
  const company = { ...audience.company, logo }

  // Merges into the latest state, so two patches in a row both count.
  const change = (changes: Partial<LetterheadDesign>) => setDesign(was => ({ ...was, ...changes }))
  const choose = (slot: LetterheadSlot, part: LetterheadPart) => setUse(was => ({ ...was, [slot]: part }))
  const keep = (letterhead: Letterhead) => {
    setSaved(letterhead)
    onSaved(letterhead)
  }

  // In `shown`, `use` and `design` come after `saved` and win over it, so the sample has stored
  // pictures and unsaved choices.
  return {
    company,
    pictures: saved,
    design,
    use,
    busy,
    change,
    choose,
    /** what the sample letter is printed on */
    shown: { ...audience, company, letterhead: { ...saved, use, design } },
    upload: (slot: LetterheadSlot, picture: File) =>
      step(slot, async () => {
        const save = (...content: [string, string, string]) => rpc('docs.letterhead.save', slot, ...content)
        // The picture is used only after it is stored; if saving throws, `use` stays as it was.
        keep(await savePicture(picture, { most: PICTURE_BYTES }, save))
        choose(slot, 'upload')
      }),
    remove: async (slot: LetterheadSlot) => {
      const sure = await ask({
        title: `Remove the ${slot}?`,
        body: 'New letters use the designed one instead. Letters already issued keep theirs.',
        confirm: 'Remove',
        tone: 'danger',
      })
      // Asked before the step begins, so a refusal changes nothing.
      if (!sure) return
      await step(slot, async () => {
        keep(await rpc('docs.letterhead.remove', slot))
        choose(slot, 'design')
      })
    },
    uploadLogo: (picture: File) =>
      step('logo', async () => {
        setLogo(await saveLogo(picture))
        change({ mark: 'logo' })
        toast.success('Logo saved.')
      }),
    save: () =>
      step('save', async () => {
        keep(await rpc('docs.letterhead.design', design, use))
        toast.success('Letterhead saved. Letters, pay slips and certificates use it now.')
      }),
  }
}
