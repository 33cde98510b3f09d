import { readB64 } from '../../../core/files'
import { withIdem } from '../../../core/rpc'
import { candApi } from '../../cand-api'
import { type FileSave, SAVED, type Save, sizeOf, type TypedSave } from './save'

export interface Delivery {
  saves: Save[]
  /** answers what is different about them then */
  send(): Promise<Partial<FileSave>>
}

/** The next call for what waits. Answers go first: files are sent in parts, and what is typed slips in between. */
export function nextDelivery(application: string, waiting: Save[]): Delivery | undefined {
  const typed = waiting.filter(save => save.kind !== 'file')
  const values = typed.filter(({ kind }) => kind === 'value')
  if (values.length) return { saves: values, send: () => sendValues(application, values) }
  const [answer] = typed
  if (answer) return { saves: [answer], send: () => sendAnswer(application, answer) }
  const file = waiting.filter(save => save.kind === 'file').find(hasNextPart)
  return file && { saves: [file], send: () => sendNextOf(application, file) }
}

async function sendValues(application: string, values: TypedSave[]) {
  const all = Object.fromEntries(values.map(({ question, value }) => [question, value]))
  await candApi.saveForm(application, all as Parameters<typeof candApi.saveForm>[1])
  return SAVED
}

async function sendAnswer(application: string, { question, value, seconds, at }: TypedSave) {
  await candApi.answer(application, question, value as Parameters<typeof candApi.answer>[2], seconds, at)
  return SAVED
}

const PART = 98_304

async function sendNextOf(application: string, file: FileSave) {
  const { question, upload, type, name, seconds, at, id } = file
  const content = new Blob(file.slices)
  if (upload.sent < content.size) {
    const sent = Math.min(upload.sent + PART, content.size)
    const b64 = await readB64(content.slice(upload.sent, sent))
    const part = await candApi.part(application, question, { id: upload.id, b64, at })
    return { upload: { id: part.id, sent }, error: '', fails: 0 }
  }
  // sent again after its answer got lost, it is the same recording, and costs no try
  const { answers, files } = await withIdem(id, () =>
    candApi.upload(application, question, `part:${upload.id}`, type, name, { seconds }),
  )
  return { ...SAVED, stored: { file: files[question], answer: answers[question] } }
}

/** Its first part goes at once, as it proves when a recording was begun; the others when they are worth a call. */
function hasNextPart(file: FileSave) {
  const left = sizeOf(file) - file.upload.sent
  return file.isWhole || left >= PART || (left > 0 && !file.upload.id)
}
