/*
 * Edits who gets the assistant: everyone, or just the companies on a list. It holds no state: the
 * choice and the list are read from the draft, and each click reports a partial change through
 * `onChange`, for the owner of the draft to merge. Nothing is saved from here.
 */
import { X } from 'lucide-react'
import { Picker } from '../../ui/pickers/picker'
import { Tabs } from '../../ui/tabs'
import { CompanyList } from './company-list'
import type { PlatformEdits } from './use-vexo-ops'

interface OpenToProps {
  companies: { id: string; name: string }[]
  draft: PlatformEdits
  /**
   * Carries only the field that changed. Going over to everyone therefore leaves `allow` in the
   * draft, and the same list is there again on going back.
   */
  onChange(change: Pick<PlatformEdits, 'openTo' | 'allow'>): void
}

/** Which companies get the assistant at all. */
export function OpenTo({ companies, draft: { openTo, allow = [] }, onChange }: OpenToProps) {
  // An id without a company in the list is shown by its first 8 characters, so its chip can still
  // be recognised and removed.
  const nameOf = (id: string) => companies.find(one => one.id === id)?.name ?? id.slice(0, 8)
  // Companies already on the list aren't offered again, which keeps ids in `allow` unique; the
  // chips use them as keys.
  const listed = new Set(allow)
  const others = companies.filter(({ id }) => !listed.has(id))
  // While the draft has no `openTo`, the empty value matches neither tab. The list and its picker
  // appear only for "allowed", and an empty list there is a valid choice, which the warning below
  // it spells out.
  return (
    <div className="px-5 py-4">
      <h3 className="font-medium text-sm">Which companies get Vexo</h3>
      <p className="mt-0.5 mb-3 text-compact text-muted">
        With a list, new companies wait until you add them here.
      </p>
      <div className="max-w-100">
        <Tabs
          role="radiogroup"
          label="Which companies get Vexo"
          stretch
          value={openTo ?? ''}
          onChange={openTo => onChange({ openTo: openTo === 'allowed' ? 'allowed' : 'everyone' })}
          tabs={[
            { id: 'allowed', label: 'Only the companies listed' },
            { id: 'everyone', label: 'Everyone' },
          ]}
        />
      </div>
      {openTo === 'allowed' && (
        <div className="mt-4 flex flex-wrap items-center gap-2">
          {allow.map(id => (
            <span
              key={id}
              className="inline-flex h-9 max-w-full items-center gap-1 rounded-full border border-line-strong pr-1 pl-3 text-compact"
            >
              <span className="truncate">{nameOf(id)}</span>
              <button
                type="button"
                aria-label={`Remove ${nameOf(id)}`}
                onClick={() => onChange({ allow: allow.filter(other => other !== id) })}
                className="hit grid size-7 shrink-0 place-items-center rounded-full text-muted transition-colors hover:bg-hover hover:text-foreground"
              >
                <X className="size-3.5" />
              </button>
            </span>
          ))}
          {others.length > 0 ? (
            <Picker label="Add a company" text="…">
              {close => (
                <CompanyList
                  companies={others}
                  onChoose={id => {
                    // Builds a new array with the company at its end, so the stored list that the
                    // draft may still share isn't changed in place.
                    onChange({ allow: [...allow, id] })
                    close()
                  }}
                />
              )}
            </Picker>
          ) : (
            <p className="text-compact text-muted">
              Every company is on the list. New sign-ups show up here to add.
            </p>
          )}
          {allow.length === 0 && (
            <p className="basis-full text-compact text-warn">Nobody gets Vexo until you add a company.</p>
          )}
        </div>
      )}
    </div>
  )
}
