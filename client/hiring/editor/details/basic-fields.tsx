/*
 * Shows the fields that describe a job first: title, role, location, work type and closing day.
 * Each reads from the editor's job and writes its own field back through change, except the role.
 * That one goes through pick, because choosing a role fills other parts of the job as well.
 */
import { groupBy } from '../../../../model/group-by'
import { WORK_TYPES } from '../../../../model/hiring/job'
import { FormInput } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { TipField } from '../../../ui/form/tip-field'
import { DateInput } from '../../../ui/inputs/date-input'
import type { JobTabProps } from '../editor-tabs'
import { useRoles } from './use-roles'

/**
 * Fed to the location input through a datalist, so these only suggest; another place of up to 60
 * characters can still be typed.
 */
const CITY_SUGGESTIONS = [
  ...['Dhaka', 'Chattogram', 'Gazipur', 'Narayanganj', 'Sylhet', 'Khulna', 'Rajshahi', 'Barishal'],
  ...['Rangpur', 'Mymensingh', 'Cumilla'],
]

export function BasicFields({ editor }: JobTabProps) {
  const { job, change } = editor
  // pick gets the chosen roleId, or the blank option's value when somebody wants to start without
  // a role.
  const { roles, pick } = useRoles(editor)
  // Roles are gathered by family, one option group for each: two Sales roles and one Finance role
  // give two groups. The grouping is spread into an array so that it can be mapped. The datalist's
  // id must stay the same as the location input's list, or the suggestions vanish without an
  // error.
  return (
    <div className="grid grid-cols-1 gap-4 sm:grid-cols-2">
      <div className="sm:col-span-2">
        <TipField label="Job title" tour="hd-title">
          <FormInput
            value={job.title}
            maxLength={80}
            placeholder="e.g. Sales Executive"
            onChange={title => change({ title })}
          />
        </TipField>
      </div>
      <TipField
        label="Role"
        tour="hd-role"
        tip="Picking a role fills the form, steps and rubric from the role library. Change anything afterwards."
      >
        <NativeSelect value={job.roleId} onChange={pick}>
          <option value="">No role (start blank)</option>
          {[...groupBy(roles, ({ family }) => family)].map(([family, own]) => (
            <optgroup key={family} label={family}>
              {own.map(({ roleId, t }) => (
                <option key={roleId} value={roleId}>
                  {t}
                </option>
              ))}
            </optgroup>
          ))}
        </NativeSelect>
      </TipField>
      <TipField label="Location">
        <FormInput
          value={job.location}
          maxLength={60}
          list="job-cities"
          placeholder="e.g. Dhaka (Gulshan)"
          onChange={location => change({ location })}
        />
      </TipField>
      <datalist id="job-cities">
        {CITY_SUGGESTIONS.map(city => (
          <option key={city} value={city} />
        ))}
      </datalist>
      <TipField label="Work type">
        <NativeSelect value={job.workType} onChange={workType => change({ workType })}>
          {Object.entries(WORK_TYPES).map(([key, label]) => (
            <option key={key} value={key}>
              {label}
            </option>
          ))}
        </NativeSelect>
      </TipField>
      <TipField
        label="Applications close"
        tip="The job page stops taking new applications at the end of this day. Leave it empty to keep it open until you close it."
      >
        <DateInput value={job.closesOn} onChange={closesOn => change({ closesOn })} />
      </TipField>
    </div>
  )
}
