/*
 * Shows one report pack with its filters and downloads. Packs holds the choice, and packParams
 * turns it into the params that both the fetch and the downloads send, so a file is asked for in
 * the same terms as the pack on screen. A changed choice gives a new asked string and with it a
 * new load. Until the answer for that string is there, NotLoaded takes the pack's place and the
 * download buttons are disabled.
 */
import { Check, Download, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { todayBd } from '../../../../model/dates'
import {
  HIDDEN_PEOPLE,
  isPackKind,
  type PackKind,
  type PackParams,
  type ReportPack,
} from '../../../../model/money/packs'
import type { PageProps } from '../../../core/client-module'
import { downloadFileData } from '../../../core/open-file'
import { rpc } from '../../../core/rpc'
import { translate } from '../../../core/strings'
import { useLoaded } from '../../../core/use-loaded'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'
import { NotLoaded } from '../../../ui/not-loaded'
import { NoteBox } from '../../../ui/note-box'
import { Page } from '../../../ui/page'
import { PageHeader } from '../../../ui/page-header'
import { TitledCard } from '../../../ui/titled-card'
import { MoneySection, useMoneyRights } from '../../kit/money-section'
import { SetupNotice } from '../../kit/setup-notice'
import { daysText } from '../days-text'
import { AuditFoldersSection } from '../folders/audit-folders'
import { firstChoice, packParams } from './pack-choice'
import { PackFilters } from './pack-filters'
import { PackSectionCard } from './pack-section'

/**
 * The key makes React start Packs afresh when the kind in params changes; otherwise the state
 * would stay on the earlier pack. A kind that isPackKind refuses falls back to 'mgmt'.
 */
export const PacksPage = ({ params: { kind } }: PageProps) => (
  <Packs key={kind} first={isPackKind(kind) ? kind : 'mgmt'} />
)

/** What a bank, an investor, the tax office or an auditor asks for. */
function Packs({ first }: { first: PackKind }) {
  // Decides on the downloads and the audit folders; the pack itself doesn't depend on it here.
  const { finance } = useMoneyRights()
  const today = todayBd()
  // first counts only on the first render. After that the kind comes from choice, which the
  // filters change without touching the page's params.
  const [choice, setChoice] = useState(() => firstChoice(first, today))
  const { kind } = choice
  const params = packParams(choice, today)
  // A string compares by value, while params is a new object on each render. The usual choice of
  // the 'mgmt' pack gives ["mgmt",{}].
  const asked = JSON.stringify([kind, params])
  const { data, error, reload } = useLoaded(
    async () => ({ asked, pack: await rpc('acc.pack.get', kind, params) }),
    [asked],
    { seenAs: `money:pack:${asked}` },
  )
  // The answer carries the asked it was fetched for, and is used only if that is still the current
  // one. Figures of an earlier choice therefore can't appear under the new filters.
  const pack = data?.asked === asked ? data.pack : undefined
  return (
    <MoneySection page="money.packs">
      <Page>
        <PageHeader
          title={translate('money.packs')}
          desc="The packs a bank, an investor, the tax office or an auditor asks for, worked out from the books."
          actions={finance && <Downloads kind={kind} params={params} disabled={!pack} />}
        />
        <SetupNotice />
        <PackFilters choice={choice} onChange={setChoice} />
        {kind === 'audit' && finance && <AuditFoldersSection />}
        {pack ? (
          <Pack pack={pack} />
        ) : (
          <NotLoaded error={error} retry={reload} rows={10} label="Putting the pack together" />
        )}
      </Page>
    </MoneySection>
  )
}

function Downloads({ kind, params, disabled }: { kind: PackKind; params: PackParams; disabled: boolean }) {
  // busy is compared with the method name given to step, so only the pressed button says
  // 'Making…', while both are disabled until it is done.
  const { busy, step } = useStep()
  const button = (method: 'acc.pack.pdf' | 'acc.pack.xlsx', label: string) => (
    <Button
      variant="outline"
      {...(label === 'PDF' && { 'data-tour': 'pack-pdf' })}
      disabled={disabled || Boolean(busy)}
      onClick={() => step(method, async () => downloadFileData(await rpc(method, kind, params)))}
    >
      <Download />
      {busy === method ? 'Making…' : label}
    </Button>
  )
  return (
    <>
      {button('acc.pack.pdf', 'PDF')}
      {button('acc.pack.xlsx', 'Excel')}
    </>
  )
}

function Pack({ pack }: { pack: ReportPack }) {
  const { title, company, basis, params, stamp, checks, sections, hides_people } = pack
  // Failed checks appear twice: as notes above the sections, where they are seen before the
  // figures, and again in the full list at the end.
  const failed = checks.filter(({ ok }) => !ok)
  return (
    <div data-tour="pack-body" data-vexo-money="" className="grid grid-cols-1 gap-6">
      <header>
        <h2 className="font-semibold text-lg">{title}</h2>
        <p className="text-compact text-muted">
          {company} · {daysText(params)} · {basis}
        </p>
        {hides_people && <p className="text-compact text-muted">{HIDDEN_PEOPLE}</p>}
        {stamp && (
          <Badge tone="warn" className="mt-2">
            {stamp}
          </Badge>
        )}
      </header>
      {failed.map(({ name, detail }) => (
        <NoteBox key={name}>
          <b>{name}.</b> {detail}
        </NoteBox>
      ))}
      {sections.map(section => (
        <PackSectionCard key={section.heading} section={section} />
      ))}
      {checks.length > 0 && <Checks checks={checks} />}
    </div>
  )
}

/**
 * A passed check shows its name alone; the detail is added only where ok is false. The place in
 * the list is the key, so two checks may share a name here.
 */
const Checks = ({ checks }: Pick<ReportPack, 'checks'>) => (
  <TitledCard title="Checks">
    <ul className="grid gap-2 text-sm">
      {checks.map(({ name, ok, detail }, place) => (
        <li key={place} className="flex items-start gap-2.5">
          {ok ? (
            <Check className="mt-0.5 size-4 shrink-0 text-good" aria-label="OK" />
          ) : (
            <TriangleAlert className="mt-0.5 size-4 shrink-0 text-warn" aria-label="Problem" />
          )}
          <span>
            <b className="font-medium">{name}.</b> {!ok && detail}
          </span>
        </li>
      ))}
    </ul>
  </TitledCard>
)
