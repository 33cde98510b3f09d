/*
 * Keeps where a candidate is between pressing Apply and having an application. The step is React
 * state, while a mark in the tab's storage carries it over a reload or a sign-in that leaves the
 * page. Applications they already have are looked up on the way, so one that is still running is
 * opened rather than a new one started.
 */
import { useEffect, useState } from 'react'
import type { CandidateMe } from '../../../model/careers/candidate'
import type { PublicJob } from '../../../model/careers/public-job'
import { tabStorage } from '../../core/device-storage'
import { candApi } from '../cand-api'
import { candToken } from '../cand-token'
import { deviceKind } from '../device-kind'
import { navigateTo } from '../frame/site-path'
import { runTransition } from '../frame/transition'

export interface JobPlace {
  site: string
  job: string
  /** the link that led here */
  source: string
  start: string
}

/**
 * No step at all, undefined, means that nothing is open.
 */
type ApplyStep = 'age' | 'sign-in' | 'consent'

/**
 * One key for the whole tab, so it holds a single job at a time and a new mark replaces the one
 * before.
 */
const MARK = 'vkx.capply'
const BACK = ':back'

/**
 * From the job to its application: old enough, signed in, agreed. Whoever leaves the page to sign in, or loads it
 * again, comes back to where they were. Where the page is only about starting, they begin with signing in.
 */
export function useApplySteps(page: PublicJob, { site, job, source, start }: JobPlace, isStart: boolean) {
  // beside a job's details, only whoever comes back signed in goes on at once
  const [mark] = useState(() => (isStart || candToken.get() ? readMark(job) : undefined))
  // The start page doesn't count as coming back: it opens on signing in anyway, and keeps its mark
  // for the next reload.
  const isBack = !isStart && mark !== undefined
  const [step, setStep] = useState<ApplyStep | undefined>(isStart || isBack ? 'sign-in' : undefined)
  const [isOldEnough, setOldEnough] = useState(mark === 'old enough')
  const [isTooYoung, setTooYoung] = useState(false)
  const [isChecking, setChecking] = useState(false)
  useEffect(() => {
    // Used up on return, so a later reload shows the job and not the sheet. The mark was read into
    // state before, so this visit loses nothing.
    if (isBack) tabStorage.set(MARK, '')
  }, [isBack])

  const moveTo = (next: ApplyStep) => runTransition(() => setStep(next), { top: false })
  const openApplication = (id: string) => {
    tabStorage.set(MARK, '')
    setStep(undefined)
    navigateTo(`/apply/${id}`, isStart)
  }
  // Only the first match counts, so the order of apps matters. If that one is over, the answer is
  // undefined and a new application can be started.
  const ownIn = ({ apps }: CandidateMe) => {
    const last = apps.find(app => app.careersSlug === page.careersSlug && app.jobSlug === page.job.slug)
    return last?.isOver ? undefined : last?.id
  }

  return {
    ...{ step, isOldEnough, isTooYoung, isChecking, isStart },
    /** where signing in elsewhere comes back to */
    next: addressOf({ site, job, source, start }),

    // A failed lookup counts as having no application, so it leads to the age question and not to
    // a dead end.
    async begin() {
      setTooYoung(false)
      if (candToken.get()) {
        setChecking(true)
        const me = await candApi.me().catch(() => undefined)
        setChecking(false)
        const own = me && ownIn(me)
        if (own) return openApplication(own)
      }
      setOldEnough(false)
      setStep('age')
    },
    close: () => setStep(undefined),
    sayTooYoung: () => setTooYoung(true),
    sayOldEnough() {
      setOldEnough(true)
      tabStorage.set(MARK, job)
      moveTo('sign-in')
    },
    // With isOldEnough false, signedIn goes to the age question if no earlier application turns
    // up.
    goOnWithEarlier() {
      setOldEnough(false)
      tabStorage.set(MARK, job + BACK)
      moveTo('sign-in')
    },
    tickAge(isTicked: boolean) {
      setOldEnough(isTicked)
      tabStorage.set(MARK, isTicked ? job : '')
    },
    signedIn(me: CandidateMe) {
      const own = ownIn(me)
      if (own) openApplication(own)
      else moveTo(isOldEnough || isStart ? 'consent' : 'age')
    },
    // Sends agreement and age as given, so it belongs after the consent step. If apply fails, the
    // error goes to the caller and the step stays.
    async start() {
      const { id } = await candApi.apply(site, job, source, { agree: true, age: true, device: deviceKind() })
      openApplication(id)
    },
  }
}

export type ApplySteps = ReturnType<typeof useApplySteps>

/**
 * For the job "cook", the mark "cook" gives 'old enough' and "cook:back" gives 'started before'.
 * Another job's mark, or an empty one, gives undefined.
 */
function readMark(job: string) {
  const mark = tabStorage.get(MARK)
  if (mark.split(':')[0] !== job) return undefined
  return mark.endsWith(BACK) ? 'started before' : 'old enough'
}

/**
 * Empty parts are left out: site "shop", job "cook" and source "flyer" without a start give
 * /jobs/shop/cook?src=flyer.
 */
function addressOf({ site, job, source, start }: JobPlace) {
  const query = new URLSearchParams({ ...(source && { src: source }), ...(start && { start }) })
  return `/jobs/${site}/${job}${query.size ? `?${query}` : ''}`
}
