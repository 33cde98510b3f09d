import { useMemo, useState } from 'react'
import { isoDate } from '../../../../model/dates'
import type { LetterAudience, LetterLibrary, LetterPerson } from '../../../../model/letters/letter'
import { sampleLetter } from '../../../../model/letters/sample-letter'
import type { TemplateDraft } from '../../../../model/letters/setup-methods'
import { nowBd } from '../../../core/bd-clock'
import { SERVICE_ORIGIN } from '../../../core/service-origin'
import { NativeSelect } from '../../../ui/form/native-select'
import { PaperPages } from '../../../ui/paper/paper-pages'

interface TemplatePreviewProps {
  library: LetterLibrary
  audience: LetterAudience | undefined
  draft: TemplateDraft
}

/** The letter as one person would get it. */
export function TemplatePreview({ library, audience, draft }: TemplatePreviewProps) {
  const [chosen, setChosen] = useState('')
  const people = audience?.people ?? []
  const person = people.find(({ id }) => id === chosen) ?? people[0] ?? SOMEBODY
  const paper = useMemo(
    () =>
      audience &&
      sampleLetter({
        library,
        audience,
        template: { ...draft, key: draft.key ?? '' },
        person,
        today: isoDate(nowBd()),
        origin: SERVICE_ORIGIN,
      }),
    [library, audience, draft, person],
  )
  if (!paper)
    return <p className="grid min-h-[300px] place-items-center text-muted">Preparing the preview…</p>
  return (
    <div className="mx-auto w-full max-w-[820px]">
      {people.length > 0 && (
        <div className="mb-4 flex items-center gap-2">
          <label htmlFor="preview-as" className="text-compact text-muted">
            As
          </label>
          <div className="min-w-0 max-w-xs grow">
            <NativeSelect id="preview-as" value={person.id} onChange={setChosen}>
              {people.map(({ id, name }) => (
                <option key={id} value={id}>
                  {name}
                </option>
              ))}
            </NativeSelect>
          </div>
        </div>
      )}
      <PaperPages paper={paper} />
    </div>
  )
}

const SOMEBODY: LetterPerson = {
  id: 'x',
  pid: 'P-0007',
  name: 'Arif Hossain',
  title: 'Tech Lead',
  team: 'Engineering',
  fn: 'Engineering',
  start: '2025-12-01',
  probationEnd: '2026-05-31',
  type: 'Permanent',
  gender: 'Male',
}
