import type { IndustryPackDetail } from '../../model/packs/pack'
import { InfoTip } from '../ui/info-tip'

export function PackSelling({ pipeline }: Pick<IndustryPackDetail, 'pipeline'>) {
  if (!pipeline) return <p className="text-muted">No sales pipeline in this pack.</p>
  const { meeting_word, stages, sources_of_leads } = pipeline
  return (
    <>
      <p className="text-muted">
        How companies like this usually sell{meeting_word && ` · the meeting is a “${meeting_word}”`}{' '}
        <InfoTip label="What adding changes" className="-my-1 align-middle">
          Adding the pack sets Leads to these stages, lead sources and ready-made messages. Anything you've
          set yourself stays as it is.
        </InfoTip>
      </p>
      <ol className="mt-4 space-y-4">
        {stages.map(({ id, t, goal }, place) => (
          <li key={id} className="flex gap-3">
            <span className="num grid size-6 shrink-0 place-items-center rounded-full bg-violet-soft font-medium text-violet-ink text-xs">
              {place + 1}
            </span>
            <span>
              <span className="block font-medium">{t}</span>
              <span className="block text-compact text-muted">{goal}</span>
            </span>
          </li>
        ))}
      </ol>
      {sources_of_leads.length > 0 && (
        <p className="mt-5 text-muted">Leads usually come from: {sources_of_leads.join(', ')}.</p>
      )}
    </>
  )
}
