/*
 * Lists the calculators and settings that the user may open and shows the chosen one in place of
 * the list. Both lists are tables of entries that carry their own permissions, subtitle and
 * component, so a new tool is one more entry. The open tool is an id in state, first taken from
 * the page's params; the tool itself is looked up among the permitted ones on each render. Leaving
 * a tool with unsaved changes asks first.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type ComplianceBoot, mayIn } from '../../../model/compliance/boot'
import type { CompliancePermission } from '../../../model/people/access-levels'
import { plural } from '../../../model/words'
import type { PageProps } from '../../core/client-module'
import { useBackLayer } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { PagePart } from '../../ui/entry-key'
import { hasUnsavedChanges, mayLeave } from '../../ui/leave-guard'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { usePickedAgain } from '../../ui/use-picked-again'
import { useCompliance } from '../data/use-compliance'
import { GroupHeading } from '../kit/group-heading'
import { CustomerCalculator } from './calculators/customer-calculator'
import { LatePenaltyCalculator } from './calculators/late-penalty-calculator'
import { SalaryCalculator } from './calculators/salary-calculator'
import { SupplierCalculator } from './calculators/supplier-calculator'
import { CompanyDetailsPage } from './company-details-page'
import { FilingRulesPage } from './filing-rules-page'

/**
 * The id is what params.tab must hold to open the tool directly. sub is a function because some
 * subtitles depend on the boot, such as the number of rules. Content must place the back button it
 * is given, as this page draws none of its own around it.
 */
interface Tool {
  id: string
  title: string
  sub(boot: ComplianceBoot): string
  needs: CompliancePermission[]
  Content(props: { back: ReactNode }): ReactNode
}

/**
 * Shared by the calculators that deal with company money. The salary one is stricter and asks for
 * 'payroll'.
 */
const CALCULATING: CompliancePermission[] = ['see_all', 'payroll', 'company']

const CALCULATORS: Tool[] = [
  {
    id: 'calc:salary',
    title: 'Tax on a salary',
    sub: () => "Tax (TDS) to deduct from one employee's salary",
    needs: ['payroll'],
    Content: SalaryCalculator,
  },
  {
    id: 'calc:vendor',
    title: 'Paying a supplier',
    sub: () => 'TDS and VAT to hold back before you pay',
    needs: CALCULATING,
    Content: SupplierCalculator,
  },
  {
    id: 'calc:vat',
    title: 'Charging a customer',
    sub: () => 'What a customer pays on your invoice and may withhold',
    needs: CALCULATING,
    Content: CustomerCalculator,
  },
  {
    id: 'calc:late',
    title: 'Late penalty',
    sub: () => 'What a late filing costs',
    needs: CALCULATING,
    Content: LatePenaltyCalculator,
  },
]

const SETTINGS: Tool[] = [
  {
    id: 'lib',
    title: 'Filing rules',
    sub: ({ rules }) => `${plural(rules.length, 'rule')} that create your tasks`,
    needs: ['rules'],
    Content: FilingRulesPage,
  },
  {
    id: 'company',
    title: 'Company details',
    sub: boot =>
      mayIn(boot, 'company')
        ? 'Registration, tax numbers and the working week'
        : 'Registration and tax numbers',
    needs: ['company', 'records'],
    Content: CompanyDetailsPage,
  },
]

/** Calculators, and what the filings are made from. */
export function ToolsPage({ params }: Pick<PageProps, 'params'>) {
  const { tab: asked = '' } = params
  const { boot } = useCompliance()
  // One of the listed permissions is enough. Someone with 'records' but not 'company' can open the
  // company details and finds them there to read, not to edit. An empty list would shut a tool to
  // everyone.
  const mayOpen = ({ needs }: Tool) => needs.some(permission => mayIn(boot, permission))
  const [calculators, settings] = [CALCULATORS.filter(mayOpen), SETTINGS.filter(mayOpen)]
  // useState looks at asked on the first render alone. A later value in params does not move
  // opened by itself.
  const [opened, setOpened] = useState(asked)
  // Searches the filtered lists, not the full tables. An id from params that is unknown or not
  // permitted finds nothing, and the list shows instead.
  const tool = [...calculators, ...settings].find(({ id }) => id === opened)
  // Active for a tool opened from the list, not for the one the params asked for: with asked at ''
  // and 'calc:vat' open it is on, with both at 'calc:vat' it is off. Both hook calls must stay
  // above the return for an open tool, or the number of hooks would change between renders.
  useBackLayer(Boolean(tool) && opened !== asked, () => setOpened(''), hasUnsavedChanges)
  // Returns to what the params ask for: the list when asked is empty, or else the tool it names.
  usePickedAgain(params, opened !== asked, () => setOpened(asked))
  // mayLeave is awaited just when something is unsaved. If it answers no, opened stays as it is,
  // and so does the tool with its typed text.
  const backToTools = async () => {
    if (!hasUnsavedChanges() || (await mayLeave())) setOpened('')
  }
  if (tool)
    return (
      <PagePart value={tool.id}>
        <tool.Content
          back={
            <Button variant="ghost" size="sm" onClick={backToTools}>
              <ChevronLeft /> Tools
            </Button>
          }
        />
      </PagePart>
    )
  // Both lists are already filtered by permission, so this is about what the user may open, not
  // about what exists.
  const hasNone = !calculators.length && !settings.length
  return (
    <Page width="read">
      <PageHeader
        title="Tools"
        desc={
          hasNone
            ? "You don't have access to any tools here. Ask an owner for more in Roles and access."
            : boot.me.admin
              ? 'Tax calculators, filing rules and company details.'
              : 'The calculators and settings you can use.'
        }
      />
      <ToolGroup title="Calculators" tools={calculators} onOpen={setOpened} />
      <ToolGroup title="Set up" tools={settings} onOpen={setOpened} />
    </Page>
  )
}

interface ToolGroupProps {
  title: string
  tools: Tool[]
  onOpen(id: string): void
}

/**
 * An empty group vanishes together with its heading. The title also serves as a key: the tour
 * target is set when it reads exactly 'Calculators', so rewording the heading means changing the
 * comparison too.
 */
function ToolGroup({ title, tools, onOpen }: ToolGroupProps) {
  const { boot } = useCompliance()
  if (!tools.length) return null
  return (
    <section data-tour={title === 'Calculators' ? 'tl-calc' : undefined} className="mb-8">
      <GroupHeading title={title} />
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
        {tools.map(({ id, title: name, sub }) => (
          <li key={id} data-tour={`tl-${id}`}>
            <button
              type="button"
              onClick={() => onOpen(id)}
              className="no-hit flex w-full items-center gap-3 px-4 py-3 text-left transition-colors hover:bg-hover"
            >
              <span className="min-w-0 grow">
                <span className="block font-medium text-sm">{name}</span>
                <span className="block text-compact text-muted">{sub(boot)}</span>
              </span>
              <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
            </button>
          </li>
        ))}
      </ul>
    </section>
  )
}
