/*
 * Asks for the personal details and photos of the first joining step. `useJoinStep` holds what is
 * typed, starting from the saved answers, and `entry` ties each field to its value by name. On
 * every render `missingAboutYou` looks at the typed values together with the joiner, and its
 * result goes to `StepForm` as what is still missing. Moving on saves all typed values in one go,
 * along with the consent.
 */
import { BLOOD_GROUPS, GENDERS, MARITAL_STATUSES, RELIGIONS } from '../../../../model/people/profile-fields'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { DateInput } from '../../../ui/inputs/date-input'
import { ChoiceField } from './choice-field'
import { PhotoTile } from './photo-tile'
import { StepForm } from './step-form'
import { missingAboutYou, savedHint } from './step-rules'
import { type JoinStepProps, useJoinStep } from './use-join-step'

export function AboutYouStep(props: JoinStepProps) {
  const { join, joiner, onBack } = props
  // `saved` holds the answers given before; `has` tells which photos are already there.
  const { saved, has } = joiner
  // The 0 is this step's place, counted from zero. Missing answers start as empty strings so that
  // the inputs have a defined value from the first render. Nationality uses `||` where the others
  // use `??`: a saved empty string also turns into 'Bangladeshi' there, while elsewhere it stays
  // empty.
  const { typed, entry, busy, error, save } = useJoinStep(0, props, {
    legalName: saved.legalName ?? '',
    nameBangla: saved.nameBangla ?? '',
    preferredName: saved.preferredName ?? '',
    dateOfBirth: saved.dateOfBirth ?? '',
    gender: saved.gender ?? '',
    father: saved.father ?? '',
    mother: saved.mother ?? '',
    maritalStatus: saved.maritalStatus ?? '',
    spouse: saved.spouse ?? '',
    nationality: saved.nationality || 'Bangladeshi',
    // numbers came back masked: what stays empty stays as it is
    nid: '',
    passport: '',
    bloodGroup: saved.bloodGroup ?? '',
    religion: saved.religion ?? '',
    education: saved.education ?? '',
    lastEmployer: saved.lastEmployer ?? '',
  })

  // Some fields come and go with the answers. The spouse field needs 'Married', but hiding it
  // doesn't clear `spouse`, so a name typed earlier is still sent. The passport field shows only
  // while no NID is typed or saved: the first digit typed as NID hides it, and deleting that digit
  // brings it back with its text. Photo tiles stand outside `typed`; they get `join` and a flag
  // from `has`. `consent` is spread over by `typed`, which has no such key, so it goes out as
  // true.
  return (
    <StepForm
      busy={busy}
      error={error}
      missing={missingAboutYou(typed, joiner)}
      onBack={onBack}
      onNext={() => save({ consent: true, ...typed })}
    >
      <Field label="Full name, as on your NID">
        <FormInput {...entry('legalName')} autoComplete="name" />
      </Field>
      <Field label="Name in Bangla">
        <FormInput {...entry('nameBangla')} lang="bn" />
      </Field>
      <Field label="What should we call you?" optional>
        <FormInput {...entry('preferredName')} />
      </Field>
      <Field label="Date of birth">
        <DateInput {...entry('dateOfBirth')} autoComplete="bday" />
      </Field>
      <ChoiceField label="Gender" {...entry('gender')} options={GENDERS} />
      <div className="grid gap-x-3 gap-y-5 sm:grid-cols-2">
        <Field label="Father's name">
          <FormInput {...entry('father')} />
        </Field>
        <Field label="Mother's name">
          <FormInput {...entry('mother')} />
        </Field>
      </div>
      <ChoiceField label="Marital status" {...entry('maritalStatus')} options={MARITAL_STATUSES} />
      {typed.maritalStatus === 'Married' && (
        <Field label="Spouse's name">
          <FormInput {...entry('spouse')} />
        </Field>
      )}
      <Field label="Nationality">
        <FormInput {...entry('nationality')} />
      </Field>
      <Field
        label="NID number"
        hint={savedHint(saved.nid) || '10, 13 or 17 digits. No NID? Add your passport number instead.'}
      >
        <FormInput {...entry('nid')} inputMode="numeric" autoComplete="off" />
      </Field>
      {!typed.nid && !saved.nid && (
        <Field label="Passport number" hint={savedHint(saved.passport)}>
          <FormInput {...entry('passport')} autoComplete="off" />
        </Field>
      )}
      <fieldset className="grid gap-3 sm:grid-cols-2">
        <legend className="mb-1.5 font-medium text-compact">Photos</legend>
        <PhotoTile join={join} kind="nidFront" label="NID front" added={has.nidFront} />
        <PhotoTile join={join} kind="nidBack" label="NID back" added={has.nidBack} />
        <PhotoTile
          join={join}
          kind="photo"
          label="A clear photo of you"
          hint="For your ID card. A plain background, facing the camera."
          added={has.photo}
        />
      </fieldset>
      <ChoiceField label="Blood group" optional {...entry('bloodGroup')} options={BLOOD_GROUPS} />
      <ChoiceField
        label="Religion"
        optional
        hint="Only to time festival bonuses."
        {...entry('religion')}
        options={RELIGIONS}
      />
      <Field label="Highest education" hint="Degree, institution and year">
        <FormInput {...entry('education')} />
      </Field>
      <Field
        label="Last job"
        optional
        hint="Employer, role and how long. Leave empty if this is your first job."
      >
        <FormInput {...entry('lastEmployer')} />
      </Field>
    </StepForm>
  )
}
