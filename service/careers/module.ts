import { signedIn, signInsToForget } from '../kernel/candidates'
import type { Module } from '../kernel/module'
import { CANDIDATE_BACK } from '../kernel/outside/google'
import { methods } from './methods'
import { sample } from './sample'
import { sampleCalls } from './sample-calls'
import { applications } from './sign-in'
import { showSite } from './site-page'
import { siteLogo } from './site-pictures'

/** What candidates do on the careers site; what they send lies with Hiring. */
export const careers: Module = {
  name: 'careers',
  methods,
  sample: [sample, sampleCalls],
  standards: {
    'GET /auth/google/start': 'cand.google.start',
    [`GET ${CANDIDATE_BACK}`]: 'cand.google.back',
  },
  site: showSite,
  publicLogo: siteLogo,
  cellQuestions: [applications, signedIn, signInsToForget],
}
