import type { ReactNode } from 'react'
import type { IndustryPackDetail } from '../../model/packs/pack'
import { InfoTip } from '../ui/info-tip'

export function PackJoining({ name, people }: Pick<IndustryPackDetail, 'name' | 'people'>) {
  if (!people) return <p className="text-muted">No joining steps in this pack.</p>
  const { documents = [], trainings = [], journey = [] } = people
  return (
    <div className="space-y-5">
      {documents.length > 0 && (
        <Part title="Documents to collect at joining">
          <ul className="list-disc space-y-1 pl-5">{documents.map(toItem)}</ul>
        </Part>
      )}
      {trainings.length > 0 && (
        <Part title="Trainings people need">
          <ul className="list-disc space-y-1 pl-5">{trainings.map(toItem)}</ul>
        </Part>
      )}
      <p className="text-muted">
        Adds a “Joining · {name}” journey{' '}
        <InfoTip label="About the joining journey" className="-my-1 align-middle">
          It sits next to your own journey. Edit it in Onboarding › Journeys, and give it to a job.
        </InfoTip>
      </p>
      {journey.length > 0 && (
        <Part title="First weeks, step by step">
          <ol className="list-decimal space-y-1 pl-5">{journey.map(({ t }) => toItem(t))}</ol>
        </Part>
      )}
    </div>
  )
}

const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <h3 className="mb-2 font-medium">{title}</h3>
    {children}
  </section>
)

const toItem = (text: string) => <li key={text}>{text}</li>
