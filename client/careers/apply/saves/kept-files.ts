/*
 * Stores each file's details in one IndexedDB store and its slices in another, so a growing
 * recording adds one small record at a time instead of rewriting the whole. `keptFiles` joins the
 * two again. All access goes through `request`, which turns any failure into undefined, so callers
 * carry on without the device's copy.
 */
import type { FileSave } from './save'

/** Recordings and picked files lie on the device until the service has them: a recording second by second. */
export const keepFile = (application: string, { slices: _slices, ...file }: FileSave) =>
  write(FILES, files => files.put({ ...file, application }, file.id))

export const keepSlice = (file: string, place: number, slice: Blob) =>
  write(SLICES, slices => slices.put(slice, [file, place]))

/**
 * The details go first: slices left behind by an interruption belong to no listed file and aren't
 * read.
 */
export async function forgetFile(id: string) {
  await write(FILES, files => files.delete(id))
  await write(SLICES, slices => slices.delete(slicesOf(id)))
}

export async function keptFiles(application: string): Promise<FileSave[]> {
  const files = (await read<KeptFile[]>(FILES, files => files.getAll())) ?? []
  const own = files.filter(file => file.application === application)
  return Promise.all(
    own.map(async ({ application: _application, ...file }) => ({
      ...file,
      slices: (await read<Blob[]>(SLICES, slices => slices.getAll(slicesOf(file.id)))) ?? [],
    })),
  )
}

type KeptFile = Omit<FileSave, 'slices'> & { application: string }

const FILES = 'files'
const SLICES = 'slices'
/**
 * IndexedDB sorts numbers before arrays, so ['a', 0] and ['a', 12] lie between ['a'] and ['a',
 * []]. Numeric places also bring the slices back in recording order.
 */
const slicesOf = (file: string) => IDBKeyRange.bound([file], [file, []])

const write = (store: string, change: (store: IDBObjectStore) => IDBRequest) =>
  request(store, 'readwrite', change)
const read = <Found>(store: string, find: (store: IDBObjectStore) => IDBRequest) =>
  request(store, 'readonly', find) as Promise<Found | undefined>

/** A browser may keep nothing, as in a private window: then what is in memory has to do. */
async function request(store: string, mode: IDBTransactionMode, ask: (store: IDBObjectStore) => IDBRequest) {
  try {
    opened ??= openDatabase()
    const database = await opened
    // The transaction is opened and used without an await in between, as it closes once it has
    // nothing to do.
    return await answerOf(ask(database.transaction(store, mode).objectStore(store)))
  } catch {
    return undefined
  }
}

let opened: Promise<IDBDatabase> | undefined

function openDatabase() {
  // Stores are created only when the version rises, so another store needs a higher number here.
  const opening = indexedDB.open('vkx-applying', 1)
  opening.onupgradeneeded = () => {
    for (const store of [FILES, SLICES]) opening.result.createObjectStore(store)
  }
  return answerOf(opening)
}

const answerOf = <Answer>(request: IDBRequest<Answer>) =>
  new Promise<Answer>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
