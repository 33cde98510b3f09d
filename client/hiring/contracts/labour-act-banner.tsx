/*
 * Sums up how a contract stands against the Labour Act and which details its candidate will be
 * asked for. Both come from one pass over the document, which gives the missing items and the set
 * of fields in use. The left cell shows gaps, or else a confirmation worded by the kind of
 * contract.
 */
import { CircleCheck, TriangleAlert, UserRound } from 'lucide-react'
import { type ReactNode, useMemo } from 'react'
import { CONTRACT_FIELDS } from '../../../model/hiring/contract-fields'
import { EMPLOYMENT_KINDS } from '../../../model/hiring/contract-kinds'
import { labourActGaps } from '../../../model/hiring/labour-act-gaps'
import type { RichDoc } from '../../../model/rich/rich-doc'

/** What the law still misses in a contract, and what joining asks its person for. */
export function LabourActBanner({ doc, kind }: { doc: RichDoc; kind: string }) {
  const { labour, used } = useMemo(() => labourActGaps(doc, kind), [doc, kind])
  // Filtering the full field list keeps its order and names a field once, however often the
  // contract uses it.
  const asked = CONTRACT_FIELDS.filter(({ group, key }) => group === 'candidate' && used.has(key))
  // The confirmations below thus appear only beside a list of asked fields. A contract with no
  // gaps and no candidate fields shows no banner at all.
  if (!labour.length && !asked.length) return null
  return (
    <div className="grid gap-4 rounded-lg border border-line bg-card p-4 text-compact sm:grid-cols-2">
      {labour.length ? (
        <Cell icon={<TriangleAlert className="text-warn" />} title="Labour Act items missing">
          {labour.join(', ')}. An appointment letter states these (s.5, Rules r.19).
        </Cell>
      ) : EMPLOYMENT_KINDS.includes(kind) ? (
        <Cell icon={<CircleCheck className="text-good" />} title="Every item the Labour Act asks for">
          Name, parents, address, designation, class, joining date, wage and the service rules.
        </Cell>
      ) : (
        <Cell icon={<CircleCheck className="text-good" />} title="Ready to use">
          Fields fill in for each person.
        </Cell>
      )}
      {asked.length > 0 && (
        <Cell icon={<UserRound className="text-violet-ink" />} title="Joining asks the person for">
          {asked.map(({ label }) => label).join(', ')}. You never type them.
        </Cell>
      )}
    </div>
  )
}

const Cell = ({ icon, title, children }: { icon: ReactNode; title: string; children: ReactNode }) => (
  <div className="flex gap-2.5 [&>svg]:mt-0.5 [&>svg]:size-4 [&>svg]:shrink-0">
    {icon}
    <div>
      <p className="font-medium">{title}</p>
      <p className="text-muted">{children}</p>
    </div>
  </div>
)
