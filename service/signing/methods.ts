/*
 * Declares what can be called about signing, and binds each name to its checked arguments and the
 * function that does the work. Where an entry has a prepare step, that goes first and run picks up
 * its result from call.prepared.
 */
import { z } from 'zod'
import type { SigningMethods } from '../../model/signing/methods'
import { SIGN_GROUPS } from '../../model/signing/signing'
import { as, id, PAGE, text } from '../kernel/arguments'
import { openedFileData } from '../kernel/files/file-data'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { cancelRequest, decideSignature } from './decide'
import { finishRequest } from './file-signed'
import { listRequests, showRequest } from './show-requests'
import { partysRequest } from './sign-requests'
import { ownSignature, readSignature, removeSignature, saveSignature } from './signatures'

/**
 * The same for every method here; narrower rules sit in the functions, as in cancelRequest, which
 * refuses anyone but the asker.
 */
const may = 'member'
/**
 * Counts characters of the text that is sent, not bytes of the image: in base64, 700,000
 * characters hold about 525,000 bytes.
 */
const LONGEST_PICTURE = 700_000

export const methods: MethodsOf<SigningMethods> = {
  'sign.mine.get': read({ title: 'See your own signature', may, takes: [], run: ownSignature }),
  'sign.mine.save': change({
    title: 'Save your signature',
    may,
    takes: [as('picture', z.string().max(LONGEST_PICTURE))],
    // What is saved is the result of readSignature, not the argument as it came in.
    prepare: (_call, [picture]) => readSignature(picture),
    run: call => saveSignature(call, call.prepared),
  }),
  'sign.mine.remove': change({ title: 'Remove your signature', may, takes: [], run: removeSignature }),
  'sign.list': read({
    title: 'List papers to sign',
    may,
    takes: [as('asked', z.object({ ...PAGE, group: z.enum(SIGN_GROUPS) }))],
    run: listRequests,
  }),
  'sign.get': read({ title: 'Read a paper to sign', may, takes: [id('request')], run: showRequest }),
  'sign.decide': danger({
    title: 'Sign a paper, or decline to',
    may,
    takes: [id('request'), as('choice', z.enum(['sign', 'decline'])), text('reason', 1000)],
    run: decideSignature,
  }),
  'sign.finish': change({ title: 'File a signed paper', may, takes: [id('request')], run: finishRequest }),
  'sign.cancel': danger({
    title: 'Withdraw a request to sign',
    may,
    takes: [id('request')],
    run: cancelRequest,
  }),
  'sign.file': read({
    title: 'Open a signed paper',
    may,
    takes: [id('request')],
    // A request starts with an empty file and gets one only when fileSigned sets it to 'done'.
    prepare: (call, [request]) => openedFileData(call, partysRequest(call, request).request.file),
    run: call => call.prepared,
  }),
}
