/*
 * Edits one role of the journey in a side sheet: its name, family, who gets it, probation and
 * weekly target. There is no local copy of the role; every control builds a whole new role and
 * passes it to the builder's updateRole, so the sheet has nothing to save. The exception is the
 * text of the job title words, which is held locally while it is typed, because the stored list
 * can't reproduce it exactly.
 */
import { useState } from 'react'
import type { JourneyRole } from '../../../../model/journeys/journey'
import type { RoleLibrary } from '../../../../model/journeys/role-library'
import { ROLE_FAMILIES } from '../../../../model/journeys/vocabulary'
import { plural } from '../../../../model/words'
import { toggled } from '../../../core/toggled'
import { Button } from '../../../ui/button'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { Field } from '../../../ui/form/field'
import { FilterChip } from '../../../ui/form/filter-chip'
import { FormInput } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { TipField } from '../../../ui/form/tip-field'
import { Switch } from '../../../ui/switch'
import { ofTrack } from '../draft'
import type { JourneyBuilder } from '../use-journey-builder'
import { FIRST_TARGET, readTitles, tidyTitles, withMonths } from './change-role'
import { familyName } from './families'
import { PitfallsBox } from './pitfalls-box'
import { TargetEditor } from './target-editor'

interface RoleSettingsSheetProps {
  builder: JourneyBuilder
  library: RoleLibrary | undefined
}

/** Who gets a role, and what holds for them; every change is part of the journey at once. */
export function RoleSettingsSheet({ builder, library }: RoleSettingsSheetProps) {
  // The role can be undefined while the panel is still 'role', so the sheet needs both to be open,
  // and the description, the fields and the remove button each check for it too.
  const { role, draft, view, show, removeJourneyRole } = builder
  const close = () => show({ panel: '' })
  return (
    <PanelSheet
      open={view.panel === 'role' && role !== undefined}
      onClose={close}
      narrow
      guard={false}
      title="Role settings"
      desc={role && `${plural(ofTrack(draft.tasks, role.id).length, 'step')} of its own`}
      footer={
        <div className="flex justify-between">
          <Button variant="ghost" className="text-bad" onClick={() => role && removeJourneyRole(role)}>
            Remove role
          </Button>
          <Button onClick={close}>Done</Button>
        </div>
      }
    >
      {role && <RoleFields role={role} builder={builder} library={library} />}
    </PanelSheet>
  )
}

/**
 * Without a stored probation the pills show 3 months, but nothing is written until one is picked;
 * withMonths then keeps an existing note. Switching the target off drops the metric with all its
 * numbers, and switching it on again starts from FIRST_TARGET, not from what was there before.
 */
function RoleFields({ role, builder, library }: RoleSettingsSheetProps & { role: JourneyRole }) {
  const { answer, hasLeads, updateRole } = builder
  const { functions, titles, probation, metric, family } = role
  // The part is laid over the role of this render, so fields that aren't named keep their values.
  // Passing metric as undefined explicitly is what removes a target.
  const set = (part: Partial<JourneyRole>) => updateRole({ ...role, ...part })
  // The role's own family goes last so that the select has an option for its value even if neither
  // the library nor the vocabulary knows it. The Set below drops repeats and keeps the first
  // place: library ids a and b, usual ids b and c and own family d give a, b, c, d.
  const families = [...(library?.families ?? []).map(({ id }) => id), ...Object.keys(ROLE_FAMILIES), family]
  return (
    <div className="grid grid-cols-1 gap-5 pt-4">
      <Field label="Name">
        <FormInput value={role.t} maxLength={60} onChange={t => set({ t })} />
      </Field>
      <Field label="Family">
        <NativeSelect value={family} onChange={next => set({ family: next })}>
          {[...new Set(families)].map(id => (
            <option key={id} value={id}>
              {familyName(library, id)}
            </option>
          ))}
        </NativeSelect>
      </Field>
      <div className="grid gap-2">
        <TipField
          label="Who gets it"
          tip="A joiner gets this role when their job title contains one of the words, or else when their People function matches. Title words win."
        >
          <div role="group" aria-label="People functions" className="flex flex-wrap gap-1.5">
            {answer.functions.map(name => (
              <FilterChip
                key={name}
                on={functions.includes(name)}
                onClick={() => set({ functions: toggled(functions, name) })}
              >
                {name}
              </FilterChip>
            ))}
          </div>
        </TipField>
        <TitlesInput titles={titles} onChange={next => set({ titles: next })} />
      </div>
      <TipField
        label="Probation"
        tip={
          probation?.note ||
          "How long until they're confirmed. Probation steps are counted back from its end."
        }
      >
        <ChoicePills
          label="Probation"
          items={[
            [3, '3 months'],
            [6, '6 months'],
          ]}
          value={probation?.months ?? 3}
          onChange={months => updateRole(withMonths(role, months))}
        />
      </TipField>
      {probation?.note && <p className="-mt-3 text-compact text-muted">{probation.note}</p>}
      <div className="grid gap-3">
        <TipField
          label="Weekly target"
          tip="An optional daily number that steps up each week once they are live. Only roles with one show it."
        >
          <div className="flex items-center justify-between gap-3 text-sm">
            {metric?.name ?? 'No target'}
            <Switch
              aria-label="Weekly target"
              checked={metric !== undefined}
              onCheckedChange={on => set({ metric: on ? FIRST_TARGET : undefined })}
            />
          </div>
        </TipField>
        {metric && (
          <TargetEditor target={metric} hasLeads={hasLeads} onChange={next => set({ metric: next })} />
        )}
        {metric?.note && <p className="text-compact text-muted">{metric.note}</p>}
      </div>
      <PitfallsBox title="Where new joiners in this role slip" items={role.mistakes} />
    </div>
  )
}

/** Words with commas between them, as they are typed until it's left. */
function TitlesInput({ titles, onChange }: { titles: string[]; onChange(titles: string[]): void }) {
  // Undefined means that nobody is typing, and the field then shows the stored titles joined by
  // commas.
  const [typed, setTyped] = useState<string>()
  return (
    <FormInput
      aria-label="Job title words"
      placeholder="Job title words, e.g. cashier, rider"
      value={typed ?? titles.join(', ')}
      onChange={text => {
        // The raw text is kept beside the parsed list because joining the list again would alter
        // it under the cursor: "cashier,rider" would gain a space after the comma. Typing
        // "cashier, " stores ['cashier', ''], whose empty last word is removed on leaving. Words
        // past the twelfth are not stored, though they stay visible until then.
        setTyped(text)
        onChange(readTitles(text))
      }}
      onBlur={() => {
        // Merely passing through the field must not count as a change, so tidying runs only after
        // typing. It works on the titles that the last keystroke stored, not on the raw text.
        if (typed !== undefined) onChange(tidyTitles(titles))
        // Hands the field back to the stored list, so the tidied words show at once.
        setTyped(undefined)
      }}
    />
  )
}
