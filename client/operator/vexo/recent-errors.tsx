/*
 * Lists the model calls that failed, in the order in which the report gives them, each with its
 * time, company, model and kind above the error text.
 */
import type { VexoOpsReport } from '../../../model/operator/vexo'
import { Card, MetaLine, Section } from '../../ui/layout'
import { opsDateTime } from '../formats'

/**
 * Rows have no id to go by, so their place is the key; they hold no state that could end up in
 * another row.
 */
export const RecentErrors = ({ errors }: Pick<VexoOpsReport, 'errors'>) => (
  <Section title="Recent errors">
    <Card>
      <ul className="divide-y divide-line">
        {errors.map(({ at, company, model, kind, error }, place) => (
          <li key={place} className="px-4 py-3 text-sm">
            <MetaLine items={[opsDateTime(at), company, model, kind]} className="text-faint" />
            <p className="mt-0.5 break-words">{error || 'It failed without saying why.'}</p>
          </li>
        ))}
      </ul>
    </Card>
  </Section>
)
