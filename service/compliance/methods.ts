/*
 * Declares what can be called in Compliance: each entry joins a title, who may call it, the
 * arguments it takes and the function that does the work. Where a file is involved, `prepare`
 * deals with it first and `run` finds the result in `call.prepared`. Colleagues come in by their
 * rights in the area, while people who were sent a private link come in as `outsider`. Both kinds
 * of caller end in the same functions for answering a request and handing in files. They differ
 * only in how their place in the request is found: `ownPlace` for colleagues, `recipientOf` for a
 * link.
 */
import { z } from 'zod'
import { VAT_DATES } from '../../model/company/details'
import { SETUP_DETAILS } from '../../model/compliance/company-details'
import type { ComplianceMethods } from '../../model/compliance/methods'
import { LONGEST_REPLY } from '../../model/compliance/request'
import { HAS_COMPLIANCE, inCompliance } from '../../model/compliance/rights'
import { RESEARCH_FOCUS, type ResearchFocus } from '../../model/compliance/suggestion'
import { as, type FILE, FILE_PART, file, flag, id, listOf, optional, text } from '../kernel/arguments'
import { openedFileData } from '../kernel/files/file-data'
import type { ReceivedFile } from '../kernel/files/receive-file'
import { addPart } from '../kernel/files/uploads'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { companyLogo, saveLogo } from '../letters'
import { accessAskedFor, askForAccess, decideAccess } from './access-requests'
import {
  APPROVAL,
  AREA,
  ASKED,
  BULK,
  FACTS,
  IDS,
  NEW_TASK,
  PERMISSION,
  POST,
  REQUEST,
  RULE,
  SETUP,
  TASK_CHANGE,
  UPLOAD,
} from './arguments'
import { complianceBoot } from './boot'
import { saveCompanyFacts } from './company-facts'
import { addFile, noteOpened, openedFile, receiveProof, removeFile, restoreFile } from './files/files'
import { remindLater } from './reminders'
import { publicRequest, recipientOf, removeOwnFile } from './requests/public-page'
import { requestLink } from './requests/request-links'
import {
  askMorePeople,
  askPeople,
  endRequest,
  ownPlace,
  ownRequestKey,
  provideFile,
  remindAsked,
  reply,
  requestToShare,
} from './requests/requests'
import {
  approveSuggestion,
  beginResearch,
  decideSuggestion,
  importFindings,
  researchState,
  suggestions,
} from './research/research'
import { area, checkMay } from './rights'
import { deleteRule, saveRule, switchRule } from './rules/change-rules'
import { needRule } from './rules/rules'
import { addArea, settings } from './settings'
import { answerSetup, followingRules } from './setup'
import { activityOf } from './tasks/activity'
import { addTask, changeTask, changeTasks, deleteTask, postUpdate, remindOwner } from './tasks/change-task'
import { moveOffHolidays } from './tasks/make-tasks'
import { seenTask } from './tasks/seen-tasks'
import { taskHistory } from './tasks/task-history'

/** What each of them may do is a matter of their permissions, which the functions called here check. */
const member = { area, role: 'member' } as const
/**
 * For callers who hold the private link of one request. It says nothing of which request that is
 * or whether it still stands, so the functions behind these methods have to ask `recipientOf`.
 */
const outsider = { link: 'compliance-request' } as const

/**
 * The keys are used as plain strings elsewhere: the module's search names `legacy:apiKxBoot` and
 * its meetings name `legacy:apiKxDetail`. Whoever renames a key has to change those too.
 */
export const methods: MethodsOf<ComplianceMethods> = {
  'legacy:apiKxBoot': read({
    title: "Open the company's filings and deadlines",
    may: HAS_COMPLIANCE,
    takes: [optional(text('since', 1000))],
    run: complianceBoot,
  }),
  'legacy:apiKxDetail': read({
    title: 'See what happened on a compliance task',
    may: member,
    takes: [id('task')],
    // The result of `seenTask` is dropped, so what counts is its place: history and updates are
    // read only once it has let the task through.
    run: (call, task) => {
      seenTask(call, task)
      return { hist: taskHistory(call, task), ups: activityOf(call, task) }
    },
  }),
  'legacy:apiKxGuide': read({
    title: 'Read how an obligation is met',
    may: HAS_COMPLIANCE,
    takes: [id('rule')],
    // Only the guide is handed out, not the rest of the rule.
    run: (call, rule) => needRule(call, rule).guide,
  }),

  'legacy:apiKxTask': change({
    title: 'Change a compliance task',
    may: member,
    takes: [id('task'), as('change', TASK_CHANGE)],
    run: changeTask,
  }),
  'legacy:apiKxAddTask': change({
    title: 'Add a compliance task',
    may: inCompliance('add'),
    takes: [as('task', NEW_TASK)],
    run: addTask,
  }),
  'legacy:apiKxTaskDelete': danger({
    title: 'Delete a compliance task that was added by mistake',
    may: member,
    takes: [id('task')],
    run: deleteTask,
  }),
  'legacy:apiKxBulk': change({
    title: 'Change several compliance tasks',
    may: member,
    takes: [as('tasks', IDS), as('change', BULK)],
    run: changeTasks,
  }),
  'legacy:apiKxRemind': change({
    title: 'Remind the owner of a compliance task',
    may: inCompliance('notify'),
    takes: [id('task')],
    run: remindOwner,
  }),
  'legacy:apiKxPost': change({
    title: 'Post an update on a compliance task',
    may: member,
    takes: [as('update', POST)],
    // The updates are read after posting, so the answer already holds the new one and the caller
    // needn't load the task again.
    run(call, post) {
      const notified = postUpdate(call, post)
      return { ups: activityOf(call, post.task), notified }
    },
  }),
  'legacy:apiKxAreaAdd': change({
    title: 'Add an area of compliance',
    may: inCompliance('rules', 'add'),
    takes: [as('area', AREA)],
    run: addArea,
  }),

  'legacy:apiKxUpload': change({
    title: 'Upload a file to a compliance task',
    may: inCompliance('upload'),
    takes: [as('file', UPLOAD)],
    // The content is dealt with here, ahead of `run`, which passes on only the four fields that
    // say where the file belongs and takes the file itself from `call.prepared`.
    prepare: (call, [sent]) => receiveProof(call, sent),
    run: (call, { task, doc, step, quiet }) => addFile(call, { task, doc, step, quiet }, call.prepared),
  }),
  'legacy:apiKxFile': read({
    title: 'Open a file of Compliance',
    may: member,
    takes: [id('file')],
    // `openedFile` is evaluated first, so a refusal there comes before any data is fetched. The
    // whole answer is made at this stage, which leaves `run` nothing but to hand it over.
    prepare: (call, [file]) => openedFileData(call, openedFile(call, file)),
    run: call => call.prepared,
    mark: noteOpened,
    markViewAs: true,
  }),
  'legacy:apiKxFileDelete': change({
    title: 'Remove a file from a compliance task',
    may: member,
    takes: [id('file'), text('reason', 1000)],
    run: removeFile,
  }),
  'legacy:apiKxFileRestore': change({
    title: 'Put a file back on a compliance task',
    may: member,
    takes: [id('file')],
    run: restoreFile,
  }),

  'legacy:apiKxAsk': change({
    title: 'Ask people for something that a compliance task needs',
    may: inCompliance('ask'),
    takes: [as('request', REQUEST)],
    run: askPeople,
  }),
  'legacy:apiKxReqAdd': change({
    title: 'Ask more people for the same',
    may: inCompliance('ask'),
    takes: [id('request'), listOf(as('people', ASKED), 50)],
    run: askMorePeople,
  }),
  'legacy:apiKxReqRemind': change({
    title: 'Remind whoever has not answered a request',
    may: inCompliance('ask'),
    takes: [id('request')],
    run: remindAsked,
  }),
  'legacy:apiKxReqAct': change({
    title: 'Close, cancel or reopen a request',
    may: member,
    takes: [id('request'), as('act', z.enum(['close', 'cancel', 'reopen']))],
    run: endRequest,
  }),
  'legacy:apiKxReqLink': danger({
    title: "Copy the private link of somebody's request",
    may: inCompliance('ask'),
    takes: [id('request'), as('place', z.number().int().min(0).max(1000))],
    // `place` is an index into the request's `people`, counted from 0, so place 2 is the third
    // person asked. `requestToShare` comes before the link is made, so that if it refuses, no link
    // is given out.
    run(call, request, place) {
      requestToShare(call, request, place)
      return { url: requestLink(call, request, place) }
    },
  }),
  'legacy:apiKxReqMine': change({
    title: 'Answer a request',
    may: member,
    takes: [id('request'), as('reply', z.enum(['done', 'decline'])), text('message', LONGEST_REPLY)],
    // The caller sends no place: `ownPlace` works it out from who is calling and the request, and
    // `reply` then treats a colleague just as it treats somebody with a link.
    run: (call, request, action, msg) => reply(call, ownPlace(call, request), { action, msg }),
  }),
  'legacy:apiKxReqUpload': change<[string, z.infer<typeof FILE>], void, ReceivedFile>({
    title: 'Upload what a request asks for',
    may: member,
    takes: [id('request'), file('file')],
    // The gap in the pattern skips the request's id, which only `run` needs. The type arguments
    // above are written out so that `call.prepared` is known to be a received file.
    prepare: (call, [, sent]) => receiveProof(call, sent),
    run: (call, request) => provideFile(call, ownPlace(call, request), call.prepared),
  }),

  'legacy:apiKxSetup': change({
    title: 'Set up Compliance',
    may: member,
    takes: [as('answers', SETUP)],
    run: answerSetup,
  }),
  'legacy:apiKxRuleSave': change({
    title: 'Add or change an obligation',
    may: inCompliance('rules'),
    takes: [as('obligation', RULE)],
    run: saveRule,
  }),
  'legacy:apiKxRuleToggle': change({
    title: 'Say whether an obligation applies',
    may: inCompliance('rules'),
    takes: [id('rule'), flag('on')],
    run: switchRule,
  }),
  'legacy:apiKxRuleDelete': danger({
    title: 'Delete an obligation that was added by mistake',
    may: inCompliance('rules'),
    takes: [id('rule')],
    run: deleteRule,
  }),
  'legacy:apiKxCompanySave': change({
    title: "Change the company's details",
    may: inCompliance('company'),
    takes: [as('details', FACTS), optional(as('date', z.enum(VAT_DATES)))],
    // The steps depend on their order. The right is checked before anything is saved, the details
    // are saved before tasks are moved off holidays, and the reminder is set last because
    // `remindLater` reads the hour from the settings.
    run(call, changes, vatDate) {
      // The right to `company` was enough to get here, but details that belong to the setup need
      // `rules` too. The comparison is with undefined, so emptying such a detail counts as a
      // change as well.
      if (SETUP_DETAILS.some(detail => changes[detail] !== undefined)) checkMay(call, 'rules')
      // The save is handed over as a function, so that `followingRules` decides what happens
      // before and after it. Calling `saveCompanyFacts` directly would leave the rules out of it.
      followingRules(call, () => saveCompanyFacts(call, changes), { vatDate })
      moveOffHolidays(call)
      // The next daily run still stands at the old hour. With the change from 9 to 18 made at ten
      // in the morning, it is set again for 18:00 today and not for tomorrow.
      if (changes.reminderHour !== undefined) remindLater(call)
    },
  }),
  'legacy:apiKxLogoGet': read({
    title: "See the company's logo",
    may: member,
    takes: [],
    run: companyLogo,
  }),
  'legacy:apiKxLogoRemove': change({
    title: "Remove the company's logo",
    may: 'owner',
    takes: [],
    // Leaving out the second argument is what removes the logo: no picture is given to save.
    run: call => saveLogo(call),
  }),
  'legacy:apiKxAccessAsk': change({
    title: 'Ask for more access in Compliance',
    may: HAS_COMPLIANCE,
    takes: [as('permission', PERMISSION), text('why', 1000)],
    // The braces matter: whatever `askForAccess` returns stays here and isn't sent to the caller.
    run(call, permission, why) {
      askForAccess(call, permission, why)
    },
  }),
  'compliance.access': read({
    title: 'See who asks for more access in Compliance',
    may: 'owner',
    takes: [],
    run: accessAskedFor,
  }),
  'legacy:apiKxAccessDecide': danger({
    title: 'Give or refuse access in Compliance',
    may: 'owner',
    takes: [id('request'), flag('yes')],
    run: decideAccess,
  }),

  'legacy:apiKxSugg': read({
    title: 'See what the company could be doing as well',
    may: member,
    takes: [],
    // While `researchState` gives nothing the list is empty and `suggestions` isn't called, so a
    // caller can't tell this from having no suggestions.
    run: call => (researchState(call) ? suggestions(call) : []),
  }),
  'legacy:apiKxAiClaude': change({
    title: 'Write a research brief',
    may: inCompliance('research'),
    takes: [as('focus', z.enum(Object.keys(RESEARCH_FOCUS) as [ResearchFocus, ...ResearchFocus[]]))],
    run: beginResearch,
  }),
  'legacy:apiKxAiImport': change({
    title: 'Read the findings of research',
    may: inCompliance('research'),
    takes: [text('answer', 300_000)],
    run: importFindings,
  }),
  'legacy:apiKxAiSettings': change({
    title: 'Change what research is told of the company',
    may: 'owner',
    takes: [
      as(
        'settings',
        z.object({ profile: z.string().trim().max(4000), autoNote: z.string().trim().max(200) }),
      ),
    ],
    // Zod drops keys that the schema doesn't name, so only `profile` and `autoNote` get through.
    // Other settings, such as the reminder hour, can't be changed by this way in.
    run: (call, changes) => settings.save(call, changes),
  }),
  'legacy:apiKxSuggApprove': change({
    title: 'Take a suggestion up',
    may: inCompliance('approve'),
    takes: [id('suggestion'), as('approval', APPROVAL)],
    run: approveSuggestion,
  }),
  'legacy:apiKxSuggDecide': change({
    title: 'Park or dismiss a suggestion',
    may: inCompliance('approve'),
    takes: [id('suggestion'), as('action', z.enum(['later', 'dismiss', 'restore'])), text('note', 1000)],
    run: decideSuggestion,
  }),

  'req.open': change({
    title: 'Open what you were asked for',
    may: 'guest',
    takes: [id('request')],
    run: ownRequestKey,
  }),
  'req.load': read({
    title: 'Open a request',
    may: outsider,
    takes: [id('token')],
    // The token in the arguments goes unused, because `recipientOf` goes by the key that the
    // caller came with. It is named only to show what the argument is.
    run: (call, _token: string) => publicRequest(call),
  }),
  'req.part': change({
    title: 'Send a part of a file that was asked for',
    may: outsider,
    takes: [id('token'), as('part', FILE_PART)],
    // Answers with the id that `addPart` gives, and not with the page as the methods after it do:
    // a part on its own changes nothing that the page shows.
    run: (call, _token, part) => ({ id: addPart(call, part) }),
  }),
  'req.upload': change({
    title: 'Send a file that was asked for',
    may: outsider,
    takes: [id('token'), as('file', z.object({ name: z.string().max(300), b64: z.string() }))],
    // Somebody outside sends a name and the content, and nothing about the type, so `mime` goes on
    // blank and `receiveProof` gets no claim about it.
    prepare: (call, [, { name, b64 }]) => receiveProof(call, { name, b64, mime: '' }),
    // The page is built after the file was provided, so the answer lists it and the sender's
    // screen needs no second call.
    run(call) {
      provideFile(call, recipientOf(call), call.prepared)
      return publicRequest(call)
    },
  }),
  'req.remove': change({
    title: 'Take back a file that was sent',
    may: outsider,
    takes: [id('token'), id('file')],
    // `removeOwnFile` finds the recipient itself, which is why none is passed here as it is for
    // sending a file and for answering.
    run(call, _token, file) {
      removeOwnFile(call, file)
      return publicRequest(call)
    },
  }),
  'req.respond': change({
    title: 'Answer a request',
    may: outsider,
    takes: [
      id('token'),
      as(
        'reply',
        z.object({ action: z.enum(['done', 'decline']), msg: z.string().trim().max(LONGEST_REPLY) }),
      ),
    ],
    // `publicRequest` looks the recipient up again and doesn't reuse the record from before
    // `reply`, so the state and the message in the answer are what is stored by then.
    run(call, _token, answer) {
      reply(call, recipientOf(call), answer)
      return publicRequest(call)
    },
  }),
}
