/*
 * Ties each method name of the careers site to the check of its arguments, to who may call it and
 * to the function that does the work. Signing in and the candidate's own profile go through outer
 * methods; a company's pages and applications go through read and change, with a visitor or a
 * candidate allowed. Many of the changes share one pattern: a function from a neighbouring module
 * changes the application, then ownView reads it again and answers with what the applicant may
 * see.
 */
import { z } from 'zod'
import type { CandidateApplication } from '../../model/careers/candidate'
import type { CareersMethods } from '../../model/careers/methods'
import { wishOtherTime } from '../hiring'
import { as, email, FILE_PART, id, MESSAGE, optional, text } from '../kernel/arguments'
import type { ReadCall } from '../kernel/call'
import { signOutCandidate } from '../kernel/candidates'
import { MB, receiveFile } from '../kernel/files/receive-file'
import { change, type MethodsOf, outer, read } from '../kernel/method'
import { googleKeys } from '../kernel/outside/google'
import { noteLeaving, saveAnswer, saveForm, startStep, takeFile, takePart } from './answering'
import { apply } from './apply'
import { candidateView, MOST_MB } from './candidate-view'
import { comeBackFromGoogle, leaveForGoogle } from './google-sign-in'
import { enterCompany, openJoining } from './joining'
import { ownApplication } from './own-application'
import { answerInvitation, callForCalendar, confirmByLink } from './own-calls'
import { addVisits, publicCareers, publicJob, publicJobAt, visitOf } from './public-pages'
import { finishApplication, sendApplication, withdrawApplication } from './sending'
import { candidateMe, candidateOf, enterAsCandidate, mailCandidateCode, saveProfile } from './sign-in'

const site = text('site', 60)
const job = text('job', 60)
const source = text('source', 80)
const application = id('application')
const question = id('question')
/**
 * Holds a place in the list of arguments, so that those behind it keep their position: in
 * cand.auth.verify the device stays the fifth.
 */
const unused = optional(text('nothing', 10))
const DEVICE = optional(text('device', 64))

/**
 * Checks the shape only, as the block isn't known here: a text passes for a quiz too. Numbers must
 * be whole and not negative, a list holds at most 10 of them, and null is an answer as well.
 */
const ANSWER = z.union([
  z.null(),
  z.number().int().min(0),
  z.array(z.number().int().min(0)).max(10),
  z.string().max(20_000),
  z.object({
    text: z.string().max(20_000),
    seconds: z.number().int().min(1).max(3600),
    cantType: z.literal(true).optional(),
  }),
])
/**
 * One text for a question, or a list of up to 20 short ones. Whether the form has a question by
 * that key isn't checked at this point.
 */
const VALUES = z.record(
  z.string().max(80),
  z.union([z.string().max(10_000), z.array(z.string().max(300)).max(20)]),
)
/**
 * At most one day, and fractions are fine, unlike the whole milliseconds of moment.
 */
const seconds = z.number().min(0).max(86_400)
/** in ms, on the service's clock */
const moment = z.number().int().min(0).optional()
/**
 * Each field may be missing, so {} passes, and zod drops keys that aren't listed.
 */
const SIGNAL = z.object({
  tab: z.literal(1).optional(),
  how: z.enum(['hidden', 'blur', 'fullscreen']).optional(),
  block: z.string().max(80).optional(),
  env: z.string().max(200).optional(),
  left: z.number().min(0).max(60_000).optional(),
  copyAgo: seconds.optional(),
  back: z.number().int().min(0).optional(),
  pasteAfter: seconds.optional(),
})

/**
 * Looks the application up anew, so it has to be called after a change for the answer to show it.
 */
const ownView = (call: ReadCall, uid: string) => candidateView(call, ownApplication(call, uid))
/**
 * Without as const the value would widen to string, and no longer be one particular kind of
 * visitor to the type checker.
 */
const CANDIDATE = { site: 'candidate' } as const

export const methods: MethodsOf<CareersMethods> = {
  'cand.config': outer({
    title: 'See how candidates sign in',
    takes: [],
    // Tells only whether there are keys, never the keys themselves.
    run: call => ({ google: Boolean(googleKeys(call)) }),
  }),
  'cand.auth.start': outer({
    title: 'Mail a code to a candidate',
    takes: [email('email'), unused, unused, DEVICE],
    run: (call, email, _, __, device) => mailCandidateCode(call, email, device),
  }),
  'cand.auth.verify': outer({
    title: 'Sign in as a candidate',
    takes: [email('email'), text('code', 20), unused, unused, DEVICE],
    run: (call, email, code, _, __, device) => enterAsCandidate(call, email, code, device),
  }),
  'cand.auth.out': outer({
    title: 'Sign out as a candidate',
    takes: [],
    run: ({ office, token }) => signOutCandidate(office, token),
  }),
  'cand.google.start': outer({
    title: 'Send a candidate to Google to sign in',
    takes: [as('message', MESSAGE)],
    run: leaveForGoogle,
  }),
  'cand.google.back': outer({
    title: 'Sign in a candidate who comes back from Google',
    takes: [as('message', MESSAGE)],
    run: comeBackFromGoogle,
  }),
  'cand.me': outer({
    title: 'See where one applied',
    takes: [],
    // Outer methods have no may here, so candidateOf has to find out who is calling.
    run: call => candidateMe(call, candidateOf(call)),
  }),
  'cand.profile': outer({
    title: "Write a candidate's name and number",
    takes: [text('name', 120), text('phone', 40)],
    run: saveProfile,
  }),

  'cand.careers': read({
    title: "See a company's jobs",
    may: { site: 'visitor' },
    takes: [site],
    // The site's name is checked but not used: the call already belongs to one company.
    run: (call, _site) => publicCareers(call),
  }),
  'cand.job': read({
    title: 'See a job',
    may: { site: 'visitor' },
    takes: [site, job, optional(source), unused],
    // Looks the job up by its address and only reads. The visit is counted beside it, by visitOf
    // and addVisits, from the same address and source.
    run: (call, _site, address, source) => publicJob(call, publicJobAt(call, address), source),
    counts: { of: (call, _site, address, source) => visitOf(call, address, source), add: addVisits },
  }),
  'cand.apply': change({
    title: 'Start an application',
    may: CANDIDATE,
    takes: [
      site,
      job,
      source,
      as('agreed', z.object({ agree: z.boolean(), age: z.boolean(), device: z.string().max(20) })),
    ],
    // Unlike in cand.job the source isn't optional, since agreed stands behind it; whoever has
    // none sends ''.
    run: (call, _site, address, source, agreed) => apply(call, address, source, agreed),
  }),

  'cand.app': read({ title: "See one's application", may: CANDIDATE, takes: [application], run: ownView }),
  'cand.form.save': change({
    title: "Fill in an application's form",
    may: CANDIDATE,
    takes: [application, as('answers', VALUES)],
    run(call, uid, values) {
      saveForm(call, uid, values)
      return ownView(call, uid)
    },
  }),
  'cand.part': change({
    title: 'Send a part of a recording',
    may: CANDIDATE,
    takes: [application, question, as('part', FILE_PART.extend({ at: moment }))],
    run: takePart,
  }),
  'cand.upload': change({
    title: 'Send a file with an application',
    may: CANDIDATE,
    takes: [
      application,
      question,
      as('file', z.string()),
      text('type', 200),
      text('name', 300),
      optional(as('more', z.union([z.literal(''), z.object({ seconds: seconds.optional() })]))),
    ],
    // Receives the bytes before run, which finds the result in call.prepared. The hole in the list
    // skips the question, which isn't needed yet.
    prepare(call, [uid, , b64, mime, name]) {
      // whose it isn't sends nothing
      ownApplication(call, uid)
      // The limit is in bytes, so 20 is multiplied by MB.
      return receiveFile(call, { name, mime, b64 }, { most: MOST_MB * MB })
    },
    // The data, type and name were used up in prepare, and are listed here only to reach more.
    run(call, uid, question, _data, _type, _name, more) {
      // With more missing or '' the length is 0; { seconds: 42 } gives 42, and an object without
      // seconds passes undefined on.
      takeFile(call, uid, question, call.prepared, more ? more.seconds : 0)
      // Only fills the type. The applicant gets what answer builds, and that ignores what run
      // returned.
      return {} as CandidateApplication
    },
    // also for whoever sends it again, as the first answer was lost
    answer: async (call, _saved, [uid]) => ownView(call, uid),
  }),
  'cand.step.start': change({
    title: 'Start a step',
    may: CANDIDATE,
    takes: [application, id('step')],
    run(call, uid, step) {
      // Has to come before the view: candidateView empties the questions of a timed step until
      // progress has an entry for it.
      startStep(call, uid, step)
      return ownView(call, uid)
    },
  }),
  'cand.answer': change({
    title: 'Answer a question',
    may: CANDIDATE,
    takes: [application, question, as('answer', ANSWER), as('seconds', seconds), as('written at', moment)],
    run(call, uid, question, answer, seconds, writtenAt) {
      saveAnswer(call, uid, question, answer, seconds, writtenAt)
      // Builds the whole view for the sake of one answer, so that it has the same shape as in
      // cand.app.
      const { answers } = ownView(call, uid)
      // Sends back just the question that was saved, such as { answers: { b1: … } }, and not the
      // whole application.
      return { answers: { [question]: answers[question] as (typeof answers)[string] } }
    },
  }),
  'cand.flag': change({
    title: 'Note that somebody left the page',
    may: CANDIDATE,
    takes: [application, as('signal', SIGNAL)],
    run: noteLeaving,
  }),
  'cand.finish': change({
    title: "Close one's answers",
    may: CANDIDATE,
    takes: [application],
    run(call, uid) {
      // If this refuses, the error ends the method and no view is made.
      finishApplication(call, uid)
      return ownView(call, uid)
    },
  }),
  'cand.submit': change({
    title: 'Send an application',
    may: CANDIDATE,
    takes: [application],
    run(call, uid) {
      sendApplication(call, uid)
      return ownView(call, uid)
    },
  }),
  'cand.withdraw': change({
    title: 'Withdraw an application',
    may: CANDIDATE,
    takes: [application],
    run(call, uid) {
      withdrawApplication(call, uid)
      return ownView(call, uid)
    },
  }),
  'cand.join': change({
    title: 'Open the joining steps of somebody hired',
    may: CANDIDATE,
    takes: [application],
    run: openJoining,
  }),
  'cand.enter': change({
    title: 'Go into the app for the first time',
    may: CANDIDATE,
    takes: [application],
    run: enterCompany,
  }),

  'cand.call.rsvp': change({
    title: 'Say whether one comes to an interview',
    may: CANDIDATE,
    takes: [id('call'), as('answer', z.enum(['yes', 'no', 'reschedule'])), text('note')],
    // The applicant names a call and not an application, so answerInvitation has to return the uid
    // that ownView needs.
    run: (call, id, answer, note) => ownView(call, answerInvitation(call, id, answer, note)),
  }),
  'cand.interview.wish': change({
    title: 'Ask for another time for an interview',
    may: CANDIDATE,
    takes: [application, as('wish', z.string().trim().min(1, 'Say which times suit you.').max(500))],
    // The wish is trimmed before it is measured: three spaces fail with the message above, and the
    // 500 characters count without the blanks around them.
    run(call, uid, wish) {
      // wishOtherTime takes the application itself and not its uid, so it is looked up among the
      // caller's own first.
      wishOtherTime(call, ownApplication(call, uid).application, wish)
      return ownView(call, uid)
    },
  }),
  'cand.call.ics': read({
    title: 'Put an interview into a calendar',
    may: CANDIDATE,
    takes: [id('call')],
    run: callForCalendar,
  }),
  'cand.rsvp.link': change({
    title: 'Confirm an interview by its link',
    may: { site: 'visitor' },
    takes: [id('key')],
    run: confirmByLink,
  }),
}
