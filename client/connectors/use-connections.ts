/*
 * Gathers the state of the connectors page from five separate reads, some of them skipped by role
 * and plan, and joins them into one `known` record. One of the reads decides whether the page
 * counts as loaded; the others may fail without stopping it. A return of focus to the window reads
 * everything again, unless the caller asks for stillness.
 */
import { useEffect, useEffectEvent } from 'react'
import { useApp } from '../core/app-context'
import { useAuth } from '../core/auth'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import type { ConnectionPart, Connections } from './connector'
import { connectorsApi, websiteFormApi } from './connectors-api'

/** What the connectors page shows, read again whenever somebody comes back to it. */
export function useConnections({ holdsStill }: { holdsStill: boolean }) {
  const { user } = useApp()
  const modules = useAuth()?.boot.company.plan.modules
  const isOwner = user.role === 'owner'
  // Without a session or a leads module this is falsy, and the three reads that depend on it ask
  // the service for nothing.
  const hasLeads = isOwner && modules?.includes('leads')
  const gcal = useOwn(() => rpc('connectors.gcal.get'))
  const overview = useOwn(isOwner && connectorsApi.overview)
  const meta = useOwn(hasLeads && (() => rpc('connectors.meta.get')))
  const form = useOwn(hasLeads && websiteFormApi.get)
  const intake = useOwn(hasLeads && (() => rpc('leads.intake.status')))

  // Skipped parts are reloaded too, but theirs resolves to undefined without a call.
  const reload = () => Promise.all([gcal, overview, meta, form, intake].map(part => part.reload()))
  // An effect event sees the current `holdsStill`, though the listener below is attached once.
  const comeBack = useEffectEvent(() => {
    if (!holdsStill) void reload()
  })
  useEffect(() => {
    const look = () => comeBack()
    window.addEventListener('focus', look)
    return () => window.removeEventListener('focus', look)
  }, [])

  const parts = { gcal, meta, form, intake }
  // `unread` names parts that failed and have no data to show; one that still holds data isn't
  // listed.
  const known: Connections = {
    gcal: gcal.data,
    overview: overview.data,
    meta: meta.data,
    form: form.data,
    intake: intake.data,
    unread: PARTS.filter(part => parts[part].failure !== undefined && !parts[part].data),
  }
  // People who aren't owners never load the overview, so the calendar read stands in for it. With
  // data at hand, a later error is held back.
  const main = isOwner ? overview : gcal
  return {
    ...{ known, isLoading: !main.data, error: main.data ? undefined : main.error, reload },
    ...{ setOverview: overview.setData, setGcal: gcal.setData, setForm: form.setData },
  }
}

/** For those whom it concerns; each part comes and fails by itself. */
const useOwn = <Data>(load: (() => Promise<Data>) | false | undefined) =>
  useLoaded<Data | undefined>(async () => (load ? load() : undefined))

const PARTS: ConnectionPart[] = ['gcal', 'meta', 'form', 'intake']
