/*
 * Turns a lead's id into one of three results: the children drawn with the lead, a placeholder
 * that can retry, or a note that the lead is gone.
 */
import type { ReactNode } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { useLead } from './use-lead'

interface WithLeadProps {
  id: string
  /** in place of one that somebody else has by now */
  gone: { title: string; body?: string }
  children(lead: Lead): ReactNode
}

export function WithLead({ id, gone, children }: WithLeadProps) {
  const { lead, isGone, error, reload } = useLead(id)
  const { go } = useApp()
  // A lead still at hand is drawn even when its read came back as not found.
  if (lead) return children(lead)
  if (!isGone) return <NotLoaded rows={6} label="Opening the lead" error={error} retry={reload} />
  return <EmptyState {...gone} action={<Button onClick={() => go('leads.today')}>Back to today</Button>} />
}
