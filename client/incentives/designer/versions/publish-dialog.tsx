/*
 * Lets somebody put the saved rules in force from a chosen month. PublishDialog is the modal
 * frame, opened and closed through design.dialog, and PublishForm holds the month, the note and
 * the switch for people who can't earn yet. Choosing a month recalculates which versions would be
 * replaced, and ChangeList shows the differences for each. Once the server accepts, closeAndRead
 * closes the dialog and fetches the updated scheme.
 */
import { Check } from 'lucide-react'
import { Fragment, useState } from 'react'
import { toast } from 'sonner'
import { monthLater } from '../../../../model/dates'
import type { IncentiveScheme, SchemeVersion } from '../../../../model/incentives/scheme'
import { isEmptyAudience } from '../../../../model/incentives/words/audience-text'
import { monthText } from '../../../../model/incentives/words/month-text'
import { plural } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { NativeSelect } from '../../../ui/form/native-select'
import { useSaving } from '../../../ui/form/use-saving'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { whoMatches } from '../audience/who-matches'
import { openMonthChoices } from '../open-month-choices'
import type { SchemeDesign } from '../use-scheme'
import { ChangeList } from './change-list'

interface VersionDialogProps {
  scheme: IncentiveScheme
  design: SchemeDesign
}

/** Puts the saved rules in force, from a month on. */
export function PublishDialog({ scheme, design }: VersionDialogProps) {
  // Decides the wording alone: a draft has no earlier rules to speak of.
  const isFirst = scheme.status === 'Draft'
  return (
    <FormModal
      wide
      open={design.dialog === 'publish'}
      onClose={() => design.setDialog('')}
      title={isFirst ? 'Publish this scheme' : 'Publish the changes'}
      desc={
        isFirst
          ? 'It starts counting from the month you pick.'
          : 'This becomes a new version. Months before the start keep the old rules and numbers.'
      }
    >
      <PublishForm scheme={scheme} design={design} />
    </FormModal>
  )
}

/**
 * The server is sent the id and rev, not the rules, so the body that is checked and compared here
 * has to match the saved draft. The hook sees to that by saving, or by taking over freshly read
 * data, before it opens the dialog.
 */
function PublishForm({ scheme, design }: VersionDialogProps) {
  const { id, rev, status, lockedMonths, versions } = scheme
  const { body, options } = design
  const { thisMonth } = options
  const choices = openMonthChoices(thisMonth, lockedMonths, 3, 12)
  // A draft is offered the current month, while changes to a published scheme are offered the next
  // one, so that by default the current month keeps its rules.
  const usual = status === 'Draft' ? thisMonth : monthLater(thisMonth, 1)
  // Falls back to the first open month if the usual one isn't on offer, and to an empty string if
  // none is, which disables the button.
  const [month, setMonth] = useState(choices.includes(usual) ? usual : (choices[0] ?? ''))
  const [note, setNote] = useState('')
  const [switchesOn, setSwitchesOn] = useState(false)
  // Depends on the chosen month, so the list of changes follows the selection.
  const changes = replacedFrom(month, versions)
  const matching = whoMatches(body.audience, options.people)
  // People the scheme is for but who can't earn yet. At zero the toggle is hidden and switchesOn
  // stays false.
  const off = matching.filter(({ isOff }) => isOff).length
  const saving = useSaving()
  // Taken as the latest approved month, which needs lockedMonths to be in ascending order.
  // Undefined when nothing is approved, and the hint then changes.
  const approved = lockedMonths.at(-1)
  // The first thing that prevents publishing, or an empty string. A missing audience is named
  // before missing rules, and an error from saving is shown ahead of either.
  const obstacle = isEmptyAudience(body.audience)
    ? 'Choose who this is for.'
    : body.parts.length
      ? ''
      : 'Add a rule first.'
  // Months are compared as strings, which works as long as their text sorts in calendar order. A
  // future month gets no remark.
  const aside = (choice: string) =>
    choice === thisMonth ? ' (this month)' : choice < thisMonth ? ' (backdated)' : ''
  return (
    <DialogForm
      {...saving}
      error={saving.error || obstacle}
      disabled={!month || obstacle !== ''}
      label={
        <>
          <Check />
          Publish from {monthText(month)}
        </>
      }
      busyLabel="Publishing…"
      onClose={() => design.setDialog('')}
      onSave={() =>
        saving.save(
          () => rpc('inc.scheme.publish', id, month, note, rev, switchesOn),
          () => {
            toast.success(`Published. In force from ${monthText(month)}.`)
            design.closeAndRead()
          },
        )
      }
    >
      <Field
        label="In force from"
        hint={
          approved
            ? `Approved months (up to ${monthText(approved)}) can't change.`
            : 'Pick this month to include sales already made this month.'
        }
      >
        <NativeSelect value={month} onChange={setMonth}>
          {choices.map(choice => (
            <option key={choice} value={choice}>
              {monthText(choice)}
              {aside(choice)}
            </option>
          ))}
        </NativeSelect>
      </Field>
      {versions.length > 0 && (
        <LabelledField isSmall label="What changes">
          {changes.map(({ from, before }) => (
            <Fragment key={from}>
              {changes.length > 1 && (
                <p className="font-medium text-sm not-first:mt-2">From {monthText(from)}</p>
              )}
              <ChangeList before={before} after={body} design={design} />
            </Fragment>
          ))}
        </LabelledField>
      )}
      <Field label="Note for the record" hint="Why it changed. People see it in the history.">
        <FormInput
          maxLength={300}
          placeholder="e.g. Higher rate for the year-end push"
          value={note}
          onChange={setNote}
        />
      </Field>
      {off > 0 && (
        <ToggleRow
          label={`Switch on the ${off} of ${plural(matching.length, 'person', 'people')} who can’t earn yet`}
          hint={`${month < thisMonth ? `They earn from ${monthText(thisMonth)} on, and nothing for the time before.` : 'Until then it pays them nothing.'} Other schemes that are for them pay them as well.`}
          on={switchesOn}
          onChange={setSwitchesOn}
        />
      )}
      <p className="text-compact text-muted">
        Everyone it applies to gets a notification with the new rules in plain words.
      </p>
    </DialogForm>
  )
}

/** What is in force in a month, and what was to start after it: the newest version takes the place of all these. */
function replacedFrom(month: string, versions: SchemeVersion[]) {
  // Relies on versions being newest first: the first one that has started by then wins, even over
  // an older version with a later start.
  const inForce = (then: string) => versions.find(({ from }) => from <= then)
  // Keeps the later starts that would really have taken effect. Take version 3 from April, version
  // 2 from June and version 1 from January, with March chosen: April stays, but June is dropped
  // because version 3 is already found for it.
  const later = versions.filter(one => one.from > month && inForce(one.from) === one).map(({ from }) => from)
  // In that example the result is March, compared with version 1, and April, compared with version
  // 3. If nothing is in force in the chosen month, before is undefined.
  return [month, ...later.sort()].map(from => ({ from, before: inForce(from)?.data }))
}
