/*
 * Tucks the link name and the team into a disclosure whose title shows their present values, so
 * they can be read without going into the fields.
 */
import { slugOf } from '../../../../model/hiring/careers'
import { Disclosure } from '../../../ui/form/disclosure'
import { FormInput } from '../../../ui/form/form-entries'
import { TipField } from '../../../ui/form/tip-field'
import type { JobTabProps } from '../editor-tabs'

/** What few people change. */
export function MoreDetails({ editor: { job, change } }: JobTabProps) {
  // What is typed as a link name passes through slugOf before it is stored, and the input shows
  // the stored result, so the text can change under the typist. Either field may be empty: the
  // title then shows "…" for the link and "not set" for the team.
  const { slug, fn } = job
  return (
    <Disclosure
      card
      title={
        <>
          <span className="shrink-0">More options</span>
          <span className="truncate font-normal text-compact text-muted">
            Link name /{slug || '…'}, team {fn || 'not set'}
          </span>
        </>
      }
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <TipField
          label="Link name"
          tip="The end of the job's address. Lowercase letters, numbers and dashes. Addresses that you shared go on working."
        >
          <FormInput
            value={slug}
            maxLength={60}
            className="font-mono"
            onChange={typed => change({ slug: slugOf(typed) })}
          />
        </TipField>
        <TipField label="Team (People function)">
          <FormInput
            value={fn}
            maxLength={40}
            placeholder="e.g. Sales"
            onChange={team => change({ fn: team })}
          />
        </TipField>
      </div>
    </Disclosure>
  )
}
