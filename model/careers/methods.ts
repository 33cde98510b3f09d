import type { StepAnswer } from '../hiring/application'
import type { FilePart } from '../kernel/files'
import type { ServiceAnswer, ServiceMessage } from '../kernel/service-message'
import type { Traits } from '../traits'
import type { CandidateApplication, CandidateMe, PublicCareers, RsvpLinkAnswer } from './candidate'
import type { PublicJob } from './public-job'

/** What the careers site asks for; an application is named by the id in its address. */
export interface CareersMethods {
  'cand.config'(): { google: boolean }
  /** `device` is a key that only this one keeps; nothing stands in the two texts before it */
  'cand.auth.start'(email: string, _?: string, __?: string, device?: string): void
  /** `next` is where somebody who was hired goes on; `device` is the one that asked for the code */
  'cand.auth.verify'(...args: [email: string, code: string, _?: string, __?: string, device?: string]): {
    token: string
    next?: string
  }
  'cand.auth.out'(): void
  /** a browser's way to Google and back, at addresses of their own */
  'cand.google.start'(message: ServiceMessage): ServiceAnswer
  'cand.google.back'(message: ServiceMessage): ServiceAnswer
  'cand.me'(): CandidateMe
  'cand.profile'(name: string, phone: string): CandidateMe

  'cand.careers'(site: string): PublicCareers
  /** `source` names the link that led here */
  'cand.job'(site: string, job: string, source?: string, start?: string): PublicJob
  'cand.apply'(
    site: string,
    job: string,
    source: string,
    agreed: { agree: boolean; age: boolean; device: string },
  ): { id: string }

  'cand.app'(id: string): CandidateApplication
  'cand.form.save'(id: string, values: Record<string, string | string[]>): CandidateApplication
  /**
   * A part of what is being recorded, for a question; answers the id to go on with. The first one says when it was
   * begun (in ms), should the line have been down since.
   */
  'cand.part'(id: string, question: string, part: FilePart & { at?: number | undefined }): { id: string }
  /** of a form's question or a step's; the file as a data URL, or `part:` and the id of its parts */
  'cand.upload'(
    id: string,
    question: string,
    data: string,
    type: string,
    name: string,
    extra?: { seconds?: number | undefined } | '',
  ): CandidateApplication
  'cand.step.start'(id: string, step: string): CandidateApplication
  'cand.answer'(
    id: string,
    question: string,
    answer: StepAnswer['answer'],
    /** since the question came on screen */
    seconds: number,
    /** in ms: it counts by when it was written, also where the line was down until its step had ended */
    writtenAt?: number,
  ): { answers: CandidateApplication['answers'] }
  /** they left the page in a timed step, came back, or pasted then */
  'cand.flag'(id: string, signal: LeaveSignal): { ref: number }
  'cand.finish'(id: string): CandidateApplication
  'cand.submit'(id: string): CandidateApplication
  'cand.withdraw'(id: string): CandidateApplication
  /** the key to their joining steps, once they are hired */
  'cand.join'(id: string): { token: string }
  /** their first way into the app, once they are let in */
  'cand.enter'(id: string): { token: string; ws: string }

  /** of a live call that they are invited to */
  'cand.call.rsvp'(call: string, answer: 'yes' | 'no' | 'reschedule', note: string): CandidateApplication
  /** asks for another time for an interview apart from the job's steps */
  'cand.interview.wish'(id: string, wish: string): CandidateApplication
  'cand.call.ics'(call: string): { ics: string; filename: string }
  /** says that they come, for whoever holds the link of an invitation */
  'cand.rsvp.link'(key: string): RsvpLinkAnswer
}

export const careersTraits = {
  'cand.careers': 'read',
  'cand.job': 'read',
  'cand.app': 'read',
  'cand.call.ics': 'read',
} as const satisfies Traits<CareersMethods>

export interface LeaveSignal {
  tab?: 1 | undefined
  how?: 'hidden' | 'blur' | 'fullscreen' | undefined
  block?: string | undefined
  env?: string | undefined
  /** ms between losing the focus and this report */
  left?: number | undefined
  /** seconds since they copied something */
  copyAgo?: number | undefined
  /** the report that this one follows */
  back?: number | undefined
  pasteAfter?: number | undefined
}
