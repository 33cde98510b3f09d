/*
 * Offers the contract's fields as chips, sorted into groups, and a click writes the field's
 * placeholder into the editor. Company fields also carry their present value, so their chips can
 * tell a filled detail from a missing one. Below that group, a short list shows some of the values
 * and offers a way to the company details to those who may change them.
 */
import { Check, TriangleAlert } from 'lucide-react'
import { CONTRACT_FIELD_LABELS, CONTRACT_FIELDS, FIELD_GROUPS } from '../../../model/hiring/contract-fields'
import type { ContractLibraryData } from '../../../model/hiring/contracts'
import { useApp } from '../../core/app-context'
import { LinkButton } from '../../ui/form/link-button'
import { mergeClasses } from '../../ui/merge-classes'
import type { ToolProps } from './tool-props'

/** The details that nobody types into a contract. */
export function MergeFieldPanel({ editing: { canChange }, library, editor, onInserted }: ToolProps) {
  // Holds company fields only. Looking up any other key gives undefined, which the chip must keep
  // apart from an empty string.
  const known = new Map(library.companyFields.map(({ key, value }) => [key, value]))
  const insert = (key: string) => {
    // Focus goes back to the editor before inserting, since the click on the chip took it away.
    // The outer braces are literal text: a key of name is inserted as {{name}}.
    editor?.chain().focus().insertContent(`{{${key}}}`).run()
    onInserted()
  }
  return (
    <>
      <p className="text-compact text-muted">
        Fields fill in by themselves for each person, so nobody types a name, NID or salary into a contract.
        Joining asks the person for everything marked here.
      </p>
      {Object.entries(FIELD_GROUPS).map(([group, { title, from }]) => (
        <section key={group}>
          <h3 className="font-medium text-compact">{title}</h3>
          <p className="mb-2 text-muted text-xs">{from}</p>
          <div className="flex flex-wrap gap-1.5">
            {CONTRACT_FIELDS.filter(field => field.group === group).map(({ key, label }) => (
              <FieldChip
                key={key}
                label={label}
                value={known.get(key)}
                disabled={!canChange || !editor}
                onClick={() => insert(key)}
              />
            ))}
          </div>
          {group === 'company' && <CompanyValues fields={library.companyFields} />}
        </section>
      ))}
    </>
  )
}

interface FieldChipProps {
  label: string
  /** of the company's own details; empty where it isn't set */
  value: string | undefined
  /**
   * Set when the contract can't be changed or there is no editor yet, so an insert isn't offered
   * when it would have nowhere to go.
   */
  disabled: boolean
  onClick(): void
}

/**
 * The value has three cases: text gives a check mark and a tooltip with the value, an empty string
 * gives the warning look, and undefined leaves the chip plain. A simple truth test would merge the
 * last two and mark every candidate field as missing.
 */
const FieldChip = ({ label, value, disabled, onClick }: FieldChipProps) => (
  <button
    type="button"
    disabled={disabled}
    title={value ? `Fills in as: ${value}` : value === '' ? 'Not set in the company details yet' : undefined}
    onClick={onClick}
    className={mergeClasses(
      'no-hit inline-flex h-7 items-center gap-1 rounded-sm border border-line-strong px-2 text-compact transition-colors enabled:hover:bg-hover disabled:opacity-60 max-sm:h-9 [&>svg]:size-3.5',
      value === '' && 'border-warn text-warn',
    )}
  >
    {value === '' && <TriangleAlert aria-hidden="true" />}
    {value && <Check aria-hidden="true" className="text-good" />}
    {label}
  </button>
)

/**
 * Limits the listed values only; the count of missing ones still covers all fields.
 */
const SHOWN = 4

function CompanyValues({ fields }: { fields: ContractLibraryData['companyFields'] }) {
  const { user, go, allows } = useApp()
  // Both conditions have to hold: access to the tools page and the company part among the user's
  // compliance rights. Otherwise the text stays but the link is left out.
  const mayChange = allows('compliance.tools') && user.compliance?.includes('company')
  // Empty values are counted here and skipped in the list. With seven fields of which two are
  // empty, four of the five filled ones are listed and the text speaks of 2 not set yet.
  const missing = fields.filter(({ value }) => !value).length
  return (
    <div className="mt-2 grid gap-0.5 text-compact text-muted">
      {fields
        .filter(({ value }) => value)
        .slice(0, SHOWN)
        .map(({ key, value }) => (
          <p key={key} className="truncate">
            {CONTRACT_FIELD_LABELS.get(key)}: {value}
          </p>
        ))}
      <p>
        {missing
          ? `${missing} not set yet, so ${missing === 1 ? 'it shows' : 'they show'} as a gap. `
          : 'All filled in from the company details. '}
        {mayChange && (
          <LinkButton onClick={() => go('compliance.tools', { tab: 'company' })}>
            {missing ? 'Fill in company details' : 'Change them'}
          </LinkButton>
        )}
      </p>
    </div>
  )
}
