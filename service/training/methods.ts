/*
 * Binds the names that clients call to the functions that do the work, with a title and a check
 * for each argument. The entries of takes stand in the order in which run gets its arguments after
 * the call, so the two must change together. Entries made with outer name no right; the others say
 * in may who can call them. Work with files, such as receiving a recording or drawing a PDF,
 * happens in a prepare step, and run picks up its result as call.prepared.
 */
import { z } from 'zod'
import { LONGEST_REVOKE_NOTE } from '../../model/training/certificate'
import type { TrainingMethods } from '../../model/training/methods'
import { GIVES_COURSES, IN_TRAINING, RUNS_TRAINING } from '../../model/training/rights'
import { stepsToReview } from '../journeys'
import { as, DAY_OR_NONE, flag, id, listOf, person, text } from '../kernel/arguments'
import { MB, receiveFile } from '../kernel/files/receive-file'
import { change, danger, type MethodsOf, outer, read } from '../kernel/method'
import { refuse } from '../kernel/refusal'
import { readPicture, SEAL, SIGNATURE } from '../letters'
import { certificateSettings, saveSigner } from './certificates/certificate-settings'
import { certificatesOf, certificateView, seenCertificate } from './certificates/certificate-view'
import { certificatePdf, checkCertificate, checkedPdf } from './certificates/check-certificate'
import { withdrawCertificate } from './certificates/withdraw-certificate'
import { archiveCourse, chooseDesigners, courseList, deleteCourse } from './courses/course-list'
import { BLOCKS, COURSE } from './courses/course-shape'
import { designView, openCourse } from './courses/course-view'
import { jobsToTeach } from './courses/jobs-to-teach'
import { saveCourse } from './courses/save-course'
import { giveCourse } from './giving/give-course'
import { changeDueDay, courseHolders, grantTry, takeBackCourse } from './giving/holders'
import { answerPart } from './learning/answer-part'
import { sendCourse, sendLesson } from './learning/finish'
import { ownRun } from './learning/own-course'
import { ownLearning, ownTraining } from './learning/own-training'
import { ownCourse, progressOf } from './learning/progress'
import { takeTest } from './learning/take-test'
import { reviewQueue, reviewWork } from './scoring/review-queue'
import { reviewCourse } from './scoring/review-work'

const course = id('course')
const assignment = id('assignment')
const certificate = id('certificate')
const number = text('number', 60)
const lesson = id('lesson')
/**
 * Unlike lesson above, this lets an empty text through, which stands for the course as a whole
 * when answers are opened for scoring.
 */
const maybeLesson = as('lesson', z.string().max(80))

/**
 * The limit for a recorded answer: at most 4 MB, and a type that begins with audio/.
 */
const RECORDING = { most: 4 * MB, types: ['audio/'] }
/**
 * One shape serves every type of part, so each field is optional and a reading can send just seen.
 * Picks are places in the list of options, counted from 0. The recording travels as b64 with its
 * mime, and neither of them is handed on with the answer.
 */
const ANSWER = z.object({
  picks: z.array(z.number().int().min(0).max(20)).max(20).optional(),
  draw: z.string().max(300).optional(),
  text: z.string().max(20_000).optional(),
  ...{ b64: z.string().optional(), mime: z.string().max(100).optional() },
  seconds: z.number().min(0).max(86_400).optional(),
  ...{ with: z.string().trim().max(120).optional(), note: z.string().trim().max(2000).optional() },
  ...{ seen: z.literal(true).optional(), watched: z.number().min(0).max(100).optional() },
})
/**
 * The typed fields may be empty, but they must be there. The pictures themselves come as separate
 * arguments of the save, next to this one.
 */
const SIGNER = z.object({
  ...{ name: z.string().trim().max(80), title: z.string().trim().max(80), typed: z.string().trim().max(60) },
  without: z.array(z.enum(['sig', 'mark'])).max(2),
})
/**
 * Spaces are trimmed before the length is measured, so ' ok ' counts as 2 letters and gets the
 * message.
 */
const SAID = z.string().trim().min(3, 'Write one thing done well and one thing to change.').max(2000)
/**
 * Both remarks are required whatever the decision is, a pass included. Scores are whole numbers
 * from 0 to 10, by key.
 */
const DECISION = z.object({
  decision: z.enum(['score', 'pass', 'fail']),
  scores: z.record(z.string().max(300), z.number().int().min(0).max(10)),
  ...{ well: SAID, change: SAID, note: z.string().trim().max(2000).optional() },
  ...{ lesson: z.string().max(80).optional(), answerId: z.string().max(80).optional() },
})

/**
 * The type ties this table to the methods that the model declares, so a name or a result that
 * changes here has to change there too.
 */
export const methods: MethodsOf<TrainingMethods> = {
  'training.courses': read({ title: 'See the courses', may: GIVES_COURSES, takes: [], run: courseList }),
  'training.course.get': read({
    title: 'Open a course',
    may: IN_TRAINING,
    takes: [course, as('assignment', z.string().max(80))],
    // With an assignment the caller opens their own copy with its progress, and the course id
    // plays no part. With an empty one the course itself is opened by its id.
    run: (call, id, given) => (given ? ownCourse(call, given) : openCourse(call, id)),
  }),
  'training.course.save': change({
    title: 'Save or publish a course',
    may: GIVES_COURSES,
    takes: [
      as('course', COURSE),
      as('blocks', BLOCKS),
      flag('publish'),
      as('unused', z.literal(false)),
      flag('fix'),
    ],
    // The updatedAt that the client read is split off as readAt and travels beside the content,
    // not in it. The fourth argument can be nothing but false, yet callers must send it, since fix
    // is found by its place after it.
    run(call, { id, updatedAt: readAt, ...content }, blocks, publish, _unused, fix) {
      // The blocks come as an argument of their own and are put back into the content here, so
      // saveCourse gets one whole course.
      const saved = saveCourse(call, id, { ...content, blocks }, { readAt, publish, fix })
      return { course: designView(call, saved) }
    },
  }),
  'training.course.archive': change({
    title: 'Archive a course, or bring it back',
    may: GIVES_COURSES,
    takes: [course, flag('archived')],
    run: archiveCourse,
  }),
  'training.course.delete': danger({
    title: 'Delete a course that nobody took',
    may: GIVES_COURSES,
    takes: [course],
    run: deleteCourse,
  }),
  'training.jobs': read({
    title: 'See the jobs that courses can be for',
    may: GIVES_COURSES,
    takes: [],
    // Wrapped in an object, as the result is a named list and not the bare array.
    run: call => ({ jobs: jobsToTeach(call) }),
  }),
  'training.designers': change({
    title: 'Choose who builds courses',
    may: RUNS_TRAINING,
    takes: [listOf(person('person'), 500)],
    run: chooseDesigners,
  }),

  'training.assign': change({
    title: 'Give a course to people',
    may: GIVES_COURSES,
    takes: [
      as(
        'whom',
        z.object({
          ...{ courseId: z.string().min(1).max(80), due: DAY_OR_NONE },
          pids: z.array(z.string().max(80)).max(20_000).optional(),
          ...{ fn: z.string().max(80).optional(), title: z.string().max(200).optional() },
        }),
      ),
    ],
    run: giveCourse,
  }),
  'training.holders': read({
    title: 'See who has a course',
    may: GIVES_COURSES,
    takes: [course],
    run: courseHolders,
  }),
  'training.unassign': change({
    title: 'Take a course back',
    may: GIVES_COURSES,
    takes: [assignment],
    run: takeBackCourse,
  }),
  'training.assignment.due': change({
    title: 'Change until when somebody finishes a course',
    may: GIVES_COURSES,
    takes: [assignment, as('day', DAY_OR_NONE)],
    run: changeDueDay,
  }),
  'training.attempt.grant': change({
    title: 'Give somebody one more try',
    may: GIVES_COURSES,
    takes: [
      assignment,
      lesson,
      as('note', z.string().trim().min(5, 'Say what you agreed with them.').max(1000)),
    ],
    run: grantTry,
  }),

  'training.me': read({ title: 'See your own courses', may: IN_TRAINING, takes: [], run: ownTraining }),
  'training.mine': read({
    title: 'See what you have to learn',
    may: IN_TRAINING,
    takes: [],
    run: ownLearning,
  }),
  'training.answer': change({
    title: 'Answer a part of a course',
    may: IN_TRAINING,
    takes: [assignment, id('part'), as('answer', ANSWER)],
    // The run is looked up before the file is received, and its result is dropped: the lookup is
    // there to stop a call for an assignment that the caller can't use before anything is stored.
    // Without b64 there is nothing to receive, and call.prepared is undefined. The file is named
    // after the part, so the part 'first' gives first.webm.
    async prepare(call, [given, part, { b64, mime = '' }]) {
      ownRun(call, given)
      return b64 ? receiveFile(call, { name: `${part}.webm`, mime, b64 }, RECORDING) : undefined
    },
    // Takes the raw recording out of the answer, so that only the fields to keep reach answerPart;
    // the received file goes along as call.prepared. The run is read again afterwards, because the
    // progress has to include the answer that was just saved.
    run(call, given, part, { b64: _b64, mime: _mime, ...answer }) {
      answerPart(call, given, part, answer, call.prepared)
      return progressOf(call, ownRun(call, given))
    },
  }),
  'training.checkpoint': change({
    title: 'Take the test of a lesson',
    may: IN_TRAINING,
    takes: [assignment, lesson],
    run: takeTest,
  }),
  'training.lesson.submit': change({
    title: 'Send a lesson to its reviewer',
    may: IN_TRAINING,
    takes: [assignment, lesson],
    // The progress is built from a run that is read after the lesson was sent; one read before
    // would still show it as open.
    run(call, given, one) {
      sendLesson(call, given, one)
      return progressOf(call, ownRun(call, given))
    },
  }),
  'training.submit': change({
    title: 'Send a course in',
    may: IN_TRAINING,
    takes: [assignment],
    // Same order as for a lesson: send first, then read the run for the progress that goes back.
    run(call, given) {
      sendCourse(call, given)
      return progressOf(call, ownRun(call, given))
    },
  }),

  'cert.view': read({
    title: 'See a certificate',
    may: IN_TRAINING,
    takes: [certificate],
    // The certificate is looked up through seenCertificate, which takes the caller into account,
    // and only its result is turned into a view.
    run: (call, id) => certificateView(call, seenCertificate(call, id)),
  }),
  'cert.list': read({
    title: "See somebody's certificates",
    may: IN_TRAINING,
    takes: [as('person', z.string().max(80))],
    // An empty person means the caller, so a client can ask for its own list without knowing its
    // id.
    run: (call, person) => ({ certificates: certificatesOf(call, person || call.me.id) }),
  }),
  'cert.pdf': read({
    title: 'Download a certificate',
    may: IN_TRAINING,
    takes: [certificate],
    // Drawing the PDF is left to prepare, with the same lookup as cert.view; run only hands over
    // what is ready.
    prepare: (call, [id]) => certificatePdf(certificateView(call, seenCertificate(call, id)), call.now),
    run: ({ prepared }) => prepared,
  }),
  'cert.check': outer({ title: 'Check a certificate', takes: [number], run: checkCertificate }),
  'cert.check.pdf': outer({
    title: 'Download a checked certificate',
    takes: [number],
    long: true,
    run: checkedPdf,
  }),
  'cert.revoke': danger({
    title: 'Withdraw a certificate, or let it stand again',
    may: RUNS_TRAINING,
    takes: [certificate, flag('revoked'), as('reason', z.string().trim().max(LONGEST_REVOKE_NOTE))],
    // A reason is needed to withdraw, but not to let the certificate stand again. It is trimmed
    // before it gets here, so one made of spaces counts as none.
    run(call, id, revoked, reason) {
      if (revoked && !reason) refuse('Say why it is withdrawn.')
      return withdrawCertificate(call, id, revoked, reason)
    },
  }),
  'cert.settings': read({
    title: 'See who signs certificates',
    may: GIVES_COURSES,
    takes: [],
    run: certificateSettings,
  }),
  'cert.settings.save': change({
    title: 'Choose who signs certificates',
    may: RUNS_TRAINING,
    takes: [as('signer', SIGNER), as('sig', z.string()), as('mark', z.string())],
    // An empty text for a picture is passed on as it is, without reading anything, so saveSigner
    // can tell it from a new picture. The two are read one after the other, and a failure in
    // either stops the call before run saves the signer.
    async prepare(call, [, sig, mark]) {
      return {
        sig: sig && (await readPicture(call, sig, SIGNATURE)),
        mark: mark && (await readPicture(call, mark, SEAL)),
      }
    },
    run: (call, signer) => saveSigner(call, signer, call.prepared),
  }),

  'training.queue': read({
    title: 'See what waits for your review',
    may: IN_TRAINING,
    takes: [],
    // One list out of two sources: the steps of journeys come first, then the courses. Each source
    // keeps its own order, so the whole isn't sorted by how long things wait.
    run: call => ({ items: [...stepsToReview(call), ...reviewQueue(call)] }),
  }),
  'training.reviewItem': read({
    title: 'Open answers to score',
    may: IN_TRAINING,
    takes: [assignment, maybeLesson],
    run: reviewWork,
  }),
  'training.review': change({
    title: 'Score somebody’s answers',
    may: IN_TRAINING,
    takes: [assignment, as('decision', DECISION)],
    run: reviewCourse,
  }),
}
