/*
 * Keeps one list of people's faces for the whole app and turns an id or a name into a photo or a
 * drawn figure. The provider starts with the list kept from an earlier visit, asks the service for
 * a fresh one, then stores it and preloads its photos. Hooks read the list through context. The
 * code that draws figures is loaded once for the page and shared through module variables, after
 * the first request for faces has ended.
 */
import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useState,
} from 'react'
import type { FaceRecord, FigureChoice, Gender } from '../../model/people/face'
import { rememberedOf } from '../../model/remembered'
import { useAppEvent } from '../core/app-events'
import { untilOnline } from '../core/net-state'
import { personalKey, personalStorage } from '../core/personal-storage'
import { rpc } from '../core/rpc'
import { whenIdle } from '../core/when-idle'
import { whenQuiet } from '../core/when-quiet'
import { type FigureMaker, loadFigureMaker } from './figures'

const REFRESH = 12 * 3_600_000
const KEPT_FOR = 20 * 86_400_000
const MOST_PRELOADED = 400

interface Faces {
  find(who: { id?: string; name?: string }): FaceRecord | undefined
  figure(seed: string, gender: Gender, choice?: FigureChoice): string | undefined
}
const FacesContext = createContext<Faces | undefined>(undefined)

/**
 * `style` is the one load that all callers share; `maker` is its result, which lets later
 * components draw at their first render.
 */
let style: Promise<FigureMaker> | undefined
let maker: FigureMaker | undefined

/** Holds the faces of the company's people for every screen, also from the last visit. */
export function FacesProvider({ on, children }: { on: boolean; children: ReactNode }) {
  const [people, setPeople] = useState<FaceRecord[]>(() => (on ? keptFaces() : []))
  // Turns true after the first answer or failure. With `on` false no request is made on mounting,
  // so the figures needn't wait for one.
  const [hasAsked, setHasAsked] = useState(false)
  // it is a third of the first page's code, and the page itself comes first
  const figure = useFigureMaker(hasAsked || !on)

  const load = () =>
    rpc('people.faces')
      .then(
        answer => {
          setPeople(answer.people)
          keepFaces(answer.people)
          preloadFacePhotos(answer.people)
        },
        // the faces that are known stay
        () => {},
      )
      .finally(() => setHasAsked(true))
  // An effect event sees the newest state without being a dependency, so a new list of people
  // doesn't restart the timer below.
  const refresh = useEffectEvent(load)
  const preloadKnown = useEffectEvent(() => preloadFacePhotos(people))
  useEffect(() => {
    if (!on) return
    // Photos of the kept list are fetched without waiting for the service.
    preloadKnown()
    void refresh()
    const timer = setInterval(() => refresh(), REFRESH)
    return () => clearInterval(timer)
  }, [on])
  useAppEvent('vkx:faces', () => on && load())

  // The value changes just with the people or the drawing code; otherwise every reader of the
  // context would render with the provider.
  const faces = useMemo<Faces>(() => {
    // Each face is found by its `pid` and by its `id`.
    const byId = new Map(people.flatMap(face => [face.pid, face.id].map(id => [id, face] as const)))
    return {
      // An id that isn't in the list still falls back to the name.
      find: ({ id, name }) => (id ? byId.get(id) : undefined) ?? byName(people).get(normaliseName(name)),
      figure: (seed, gender, choice) => figure?.(seed, gender, choice),
    }
  }, [people, figure])
  return <FacesContext value={faces}>{children}</FacesContext>
}

/** The drawing of figures, once its code has come. */
export function useFigureMaker(isTime = true) {
  // The maker is itself a function, and React would call it if it were handed over bare, here and
  // in setLoaded.
  const [loaded, setLoaded] = useState(() => maker)
  useEffect(() => {
    if (!isTime) return
    // whenQuiet serves as the promise's executor: it is given `resolve` to call. Later callers
    // find `style` set and start no second load.
    style ??= new Promise<void>(whenQuiet).then(() => fetchFigureMaker())
    void style.then(made => {
      maker = made
      setLoaded(() => made)
    })
  }, [isTime])
  return loaded
}

/** Asks until it has come, ever more seldom: without it nobody has a face. */
async function fetchFigureMaker(pause = 2_000): Promise<FigureMaker> {
  try {
    return await loadFigureMaker()
  } catch {
    // The pause doubles with each failure, 2 s, 4 s, 8 s, and the tries have no limit.
    await new Promise(resolve => setTimeout(resolve, pause))
    await untilOnline()
    return fetchFigureMaker(2 * pause)
  }
}

/** The face to draw for somebody: their photo, else a figure that is always theirs. */
export function useFaceSrc(id?: string, name = ''): { src?: string; photo: boolean } {
  const faces = useContext(FacesContext)
  const face = faces?.find({ id, name })
  if (face?.photo) return { src: face.photo, photo: true }
  const gender = face?.g || guessGender(face?.name ?? name)
  // The face's own id comes first, so somebody found by name or by `pid` gets the same figure.
  // Without a face it's the given id, then the tidied name, then '?'.
  const seed = face?.id ?? (id || normaliseName(name) || '?')
  // Outside a provider a figure appears if the code has already come, but nothing here renders
  // again when it does.
  return { src: faces ? faces.figure(seed, gender, face?.fig) : maker?.(seed, gender), photo: false }
}

export function useFace(id?: string, name?: string) {
  const face = useContext(FacesContext)?.find({ id, name })
  return face && { ...face, seed: face.id, gender: face.g || guessGender(face.name) }
}

/** Few are only known by name. */
const byName = rememberedOf(
  (people: FaceRecord[]) => new Map(people.map(face => [normaliseName(face.name), face])),
)

/**
 * ' Karim  Ahmed ' becomes 'karim ahmed', so capitals and spacing don't part two spellings.
 */
const normaliseName = (name = '') => name.trim().toLowerCase().replaceAll(/\s+/g, ' ')

/**
 * The title needs a space after it: 'Md. Karim' gives 'm', 'Mst Rina' gives 'f', and a name
 * without a title ''.
 */
function guessGender(name: string): Gender {
  if (/^(md|mohammad|mohammed|muhammad|mr)\.?\s/i.test(name)) return 'm'
  return /^(mst|mosammat|mosammet|mrs|ms|miss)\.?\s/i.test(name) ? 'f' : ''
}

function keptFaces() {
  const kept = personalStorage.get<{ at: number; people: FaceRecord[] }>('faces')
  // With nothing kept, or a list older than 20 days, it starts empty.
  return Array.isArray(kept?.people) && Date.now() - kept.at < KEPT_FOR ? kept.people : []
}

/** For the next visit: to write those of thousands takes as long as drawing a page. */
function keepFaces(people: FaceRecord[]) {
  // The key is taken now and compared at the idle moment; if it has changed by then, the list
  // isn't written under the new one.
  const whose = personalKey('faces')
  whenIdle(() => {
    if (whose === personalKey('faces')) personalStorage.set('faces', { at: Date.now(), people })
  })
}

/**
 * Lives as long as the page, so a refresh fetches just the photos that are new.
 */
const preloaded = new Set<string>()

function preloadFacePhotos(people: FaceRecord[]) {
  const preload = () => {
    // The cap counts people, including those without a photo.
    for (const { photo } of people.slice(0, MOST_PRELOADED)) {
      if (!photo || preloaded.has(photo)) continue
      // Noted before the picture has come, so one that fails isn't tried again here.
      preloaded.add(photo)
      const picture = new Image()
      picture.decoding = 'async'
      picture.src = photo
    }
  }
  whenIdle(preload, { within: 2_000, pause: 300 })
}
