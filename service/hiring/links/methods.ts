/*
 * Declares the calls for a job's links and for the careers page: who may make them, what they take
 * and which function answers. The arguments reach `run` in the order of `takes`, already in the
 * shape that the zod types here give them, so job-links.ts does no checking of lengths or ranges
 * itself.
 */
import { z } from 'zod'
import { APPLICANT_SOURCES, type ApplicantSource } from '../../../model/hiring/application'
import { LINK_OPENS_OPTIONS, type LinkPart } from '../../../model/hiring/link'
import type { LinkMethods } from '../../../model/hiring/link-methods'
import { IN_HIRING, RUNS_HIRING } from '../../../model/hiring/rights'
import { as, id } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { CAREERS, careersView, saveCareers } from '../careers/settings'
import { changeLink, createLink, jobLinks } from './job-links'

const job = id('job')
const link = id('link')
/**
 * Trimmed before it's measured, so spaces at the ends don't count towards the 60. An empty name
 * passes.
 */
const LABEL = z.string().trim().max(60)
const SPEND = z.number().int().min(0).max(999_999_999)
const PARTS = Object.keys(LINK_OPENS_OPTIONS) as LinkPart[]
/**
 * Filtering PARTS rather than what was sent gives one fixed order and drops duplicates: ['how',
 * 'how'] is kept as ['how'].
 */
const HIDE = z.array(z.enum(PARTS)).transform(hide => PARTS.filter(part => hide.includes(part)))

export const linkMethods: MethodsOf<LinkMethods> = {
  'hiring.links': read({ title: "See a job's links", may: IN_HIRING, takes: [job], run: jobLinks }),
  'hiring.link.create': change({
    title: 'Make a link to a job',
    may: IN_HIRING,
    takes: [
      job,
      as('source', z.enum(Object.keys(APPLICANT_SOURCES) as ApplicantSource[])),
      as('name', LABEL),
      as('spend', SPEND),
      as('options', z.object({ hide: HIDE })),
    ],
    run: (call, job, source, label, spend, { hide }) => createLink(call, job, source, { label, spend, hide }),
  }),
  'hiring.link.update': change({
    title: 'Change a link to a job',
    may: IN_HIRING,
    takes: [link, as('change', z.object({ hide: HIDE, label: LABEL, spend: SPEND }).partial())],
    // `partial` lets a caller send one field alone, and zod drops keys that the object doesn't
    // name, so job, path and archived can't be changed this way.
    run: (call, id, part) => changeLink(call, id, () => part as never),
  }),
  'hiring.link.archive': change({
    title: 'Stop a link to a job, or start it again',
    may: IN_HIRING,
    takes: [link],
    // The new value comes from the stored one, so a repeated call undoes the first.
    run: (call, id) => changeLink(call, id, ({ archived }) => ({ archived: !archived })),
  }),

  'hiring.careers.get': read({
    title: 'See the careers page’s settings',
    may: IN_HIRING,
    takes: [],
    run: careersView,
  }),
  'hiring.careers.save': change({
    title: 'Change the careers page',
    may: RUNS_HIRING,
    takes: [as('site', CAREERS)],
    run: saveCareers,
  }),
}
