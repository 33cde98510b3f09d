/*
 * Lists the short jobs of the week that keep a month end small, each row leading to the page where
 * the job is done. The server supplies the text, target page and parameters of a row, and a click
 * passes the last two to go.
 */
import { ChevronRight } from 'lucide-react'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Card, Row, Section } from '../../ui/layout'

/** What keeps the end of a month short. */
export function WeeklyCloseList() {
  const { go } = useApp()
  const { data } = useLoaded(() => rpc('acc.weekly.get'))
  // Loading and failure look the same here: the section stays out of the page instead of showing
  // an error.
  if (!data) return null
  // The minutes go into the info text only from 2 upwards; at 0 or 1 the plain reminder sentence
  // stands there.
  const { lines, minutes } = data
  return (
    <Section
      title={translate('close.week')}
      tour="close-week"
      info={
        minutes > 1
          ? translate('close.week.desc', { m: minutes })
          : 'A reminder comes on the first working day of each week.'
      }
    >
      <Card>
        {lines.map(({ key, text, page, params }) => (
          <Row key={key} onClick={() => go(page, params)}>
            <span className="min-w-0 grow text-sm">{text}</span>
            <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
          </Row>
        ))}
        {!lines.length && <p className="px-4 py-4 text-muted text-sm">{translate('close.week.none')}</p>}
      </Card>
    </Section>
  )
}
