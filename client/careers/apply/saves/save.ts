import type { CandidateApplication } from '../../../../model/careers/candidate'
import type { AnswerFile, StepAnswer } from '../../../../model/hiring/application'

/** An answer on its way to the service; the device keeps it until it's there. */
export type Save = TypedSave | FileSave
export type Saves = Record<string, Save>

interface AnySave {
  question: string
  state: 'waiting' | 'saved' | 'refused'
  /** what was in its way last */
  error: string
  fails: number
  /** when it was made, on the service's clock */
  at: number
}

export interface TypedSave extends AnySave {
  /** of the form, or of a step */
  kind: 'value' | 'answer'
  value: StepAnswer['answer'] | string[]
  /** since its question came on screen */
  seconds: number
}

export interface FileSave extends AnySave {
  kind: 'file'
  id: string
  name: string
  type: string
  /** of a recording, its length */
  seconds: number
  slices: Blob[]
  /** nothing is added to it any more */
  isWhole: boolean
  /** what went ahead in parts */
  upload: { id: string; sent: number }
  /** what the service has for its question: this one, or the one before it */
  stored?: { file?: AnswerFile | undefined; answer?: StepAnswer | undefined } | undefined
}

export const sizeOf = ({ slices }: Pick<FileSave, 'slices'>) =>
  slices.reduce((size, slice) => size + slice.size, 0)

export const SAVED = { state: 'saved', error: '', fails: 0 } as const

export const isOnItsWay = (save: Save | undefined) => save?.state === 'waiting'

/** The application as it is once everything has arrived. What was refused isn't in it. */
export function withSaves(application: CandidateApplication, saves: Saves): CandidateApplication {
  const values = { ...application.values }
  const files = { ...application.files }
  const answers = { ...application.answers }
  for (const save of Object.values(saves)) {
    const { question } = save
    if (save.kind === 'file') {
      if (save.stored?.file) files[question] = save.stored.file
      const answer = save.stored?.answer ?? answers[question] ?? NOTHING
      // nobody's clock runs on while a slow line takes in their recording
      answers[question] = isOnItsWay(save) && save.isWhole ? { ...answer, file: onDevice(save) } : answer
    } else if (save.state === 'refused') continue
    else if (save.kind === 'value') values[question] = save.value as string | string[]
    else answers[question] = { ...(answers[question] ?? NOTHING), answer: save.value as StepAnswer['answer'] }
  }
  return { ...application, values, files, answers }
}

const onDevice = (save: FileSave): AnswerFile => ({
  name: save.name,
  mime: save.type,
  size: sizeOf(save),
  url: '',
})

const NOTHING: StepAnswer = { answer: null, attempts: 0, savedAt: '' }
