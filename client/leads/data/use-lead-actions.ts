import { toast } from 'sonner'
import type { Lead } from '../../../model/leads/lead'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { rememberSent } from '../words/last-sent'
import { purposeLabel } from '../words/lead-journey'
import { useLeads } from './leads-data'
import { useLeadsNav } from './use-leads-nav'

/** The phone takes the call first; what came of it is told on the page that opens then. */
const PHONE_OPENS = 400

/** What is done with a lead at one press: it shows at once, and goes back when the service refuses. */
export function useLeadActions() {
  const { byId, patch, journey } = useLeads()
  const nav = useLeadsNav()

  /** Answers whether the service took it. */
  async function change(lead: Lead, fields: Partial<Lead>, done: string, write: () => Promise<unknown>) {
    const names = Object.keys(fields) as (keyof Lead)[]
    const before: Partial<Lead> = Object.fromEntries(names.map(name => [name, lead[name]]))
    patch(lead.id, fields)
    const told = done ? toast.success(done) : undefined
    try {
      await write()
      return true
    } catch (error) {
      patch(lead.id, before)
      toast.error(`Not saved: ${errorMessage(error)}`, told === undefined ? {} : { id: told })
      return false
    }
  }

  const moveStep = (lead: Lead, step: string, done = movedText(lead, step)) =>
    change(lead, { cstep: step }, done, () => rpc('legacy:apiMoveStep', lead.id, step))

  const movedText = ({ name }: Lead, step: string) => {
    const title = journey.shape.steps.find(({ id }) => id === step)?.t
    return title
      ? `${firstName(name)} moved to ${title}.`
      : `${firstName(name)} is back on the automatic journey.`
  }

  return {
    byId,
    change,
    moveStep,
    /** for a link that calls the number itself */
    dial({ id }: Lead) {
      noteDial(id, 'call', '')
      setTimeout(() => nav.log(id), PHONE_OPENS)
    },
    /** for a link that opens the message itself */
    sent(lead: Lead, purpose: string, way: 'wa' | 'mail') {
      rememberSent(lead, purpose, way)
      noteDial(lead.id, way, purposeLabel(journey, purpose))
    },
    /** what the company's own step asks for is done: on to the next of them, if one follows */
    customDone(lead: Lead) {
      const next = journey.shape.steps.find(({ custom, after }) => custom && after === lead.cstep)?.id ?? ''
      return moveStep(lead, next, `Done. ${movedText(lead, next)}`)
    },
    removeOwner: (lead: Lead) =>
      change(lead, { owner: '' }, 'Owner removed.', () => rpc('legacy:apiAssign', { [lead.id]: '' }, '')),
  }
}

/** Only for the history: nobody waits for it, and a call goes on without it. */
const noteDial = (id: string, way: 'call' | 'wa' | 'mail', purpose: string) =>
  void rpc('legacy:apiNoteDial', id, way, purpose).catch(() => {})
