/*
 * Explains why a punch got no usable position and offers ways on. The trouble given by the caller
 * decides the words, and WaysOut lists the choices: finish on a phone, change the device's
 * settings, use the rough position, or try again. Each choice only calls back, so the punch itself
 * stays with the caller. PhoneWay alone talks to the service, through useHandoff, for as long as
 * it is mounted.
 */
import type { PunchDirection } from '../../../model/time/punch'
import { deviceKind, type LocationFailure, NEEDS_HTTPS } from '../../core/location-fix'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { FormModal } from '../../ui/form/form-modal'
import { QrCode } from '../../ui/qr-code'
import { Skeleton } from '../../ui/skeletons'
import { Spinner } from '../../ui/spinner'
import { useLingering } from '../../ui/use-lingering'
import { deviceHelp } from './device-help'
import { DIRECTION_WORDS } from './direction-words'
import { useHandoff } from './use-handoff'

/** Why a punch has no position that will do. */
export interface LocationTrouble {
  dir: PunchDirection
  /**
   * 'rough' means that a position was found but is too coarse. It is the one reason whose words
   * give the metres, so acc must come with it.
   */
  why: LocationFailure | 'rough'
  /** metres, of a rough one */
  acc?: number
}

interface LocationTroubleDialogProps {
  /** none keeps it closed */
  trouble: LocationTrouble | undefined
  onClose(): void
  onTryAgain(): void
  onDoneOnPhone(): void
  /** given where the rough position may do */
  onUseApproximate?: (() => void) | undefined
}

/** Ways to a position: from a computer the phone, the device's settings, or the rough one. */
export function LocationTroubleDialog(props: LocationTroubleDialogProps) {
  const { trouble, onClose } = props
  // The modal opens and closes by trouble itself, while its words come from the lingering value,
  // so that they needn't vanish at the moment it closes.
  const shown = useLingering(trouble)
  const { title, desc } = shown ? wordsOf(shown) : { title: '', desc: '' }
  return (
    <FormModal open={Boolean(trouble)} onClose={onClose} wide title={title} desc={desc}>
      {shown && shown.why !== 'insecure' && <WaysOut {...props} trouble={shown} />}
    </FormModal>
  )
}

/**
 * 'rough' and 'insecure' have words of their own, and other failures share the last text, where
 * only 'denied' changes the title. With dir 'in' and why 'denied' it reads "Allow location to
 * check in". An insecure address gets no ways out in the dialog, as no device setting helps there.
 */
function wordsOf({ dir, why, acc }: LocationTrouble) {
  const { verb } = DIRECTION_WORDS[dir]
  if (why === 'rough')
    return {
      title: "This device can't find you exactly",
      desc: `It can only place you within ${acc} m (exact is 150 m or better). ${isOnPhone() ? 'Turn' : 'Finish on your phone, or turn'} on what's below and try again.`,
    }
  if (why === 'insecure') return { title: `You can't ${verb} at this address`, desc: NEEDS_HTTPS }
  return {
    title: why === 'denied' ? `Allow location to ${verb}` : `Location is needed to ${verb}`,
    desc: 'Your company saves your exact location with every check-in and check-out.',
  }
}

/** Nobody scans a code with the phone that shows it. */
const isOnPhone = () => deviceKind() === 'phone'

/**
 * Here trouble must be present. The dialog spreads its props first and sets trouble after them, so
 * the lingering value replaces the one that may be undefined.
 */
type WaysOutProps = LocationTroubleDialogProps & { trouble: LocationTrouble }

function WaysOut({ trouble, onClose, onTryAgain, onDoneOnPhone, onUseApproximate }: WaysOutProps) {
  const { verb } = DIRECTION_WORDS[trouble.dir]
  // The title's first letter is made small to fit inside the heading: "On this Mac" becomes "Or
  // turn on location on this Mac".
  const help = deviceHelp()
  // On a phone PhoneWay isn't mounted at all, which also means that no handoff is asked for.
  // Hiding it by style would still begin one.
  return (
    <>
      {!isOnPhone() && <PhoneWay direction={trouble.dir} onDone={onDoneOnPhone} />}
      <section>
        <h3 className="font-medium text-sm">
          {isOnPhone() ? 'Turn' : 'Or turn'} on location{' '}
          {help.title.replace(/^./, letter => letter.toLowerCase())}
        </h3>
        <ol className="mt-1.5 list-decimal space-y-1 pl-5 text-compact text-muted">
          {help.steps.map(step => (
            <li key={step}>{step}</li>
          ))}
        </ol>
      </section>
      {onUseApproximate && (
        <section>
          <h3 className="font-medium text-sm">Or {verb} with an approximate location</h3>
          <p className="mt-1 text-compact text-muted">
            It's saved as within {trouble.acc} m, and your manager sees it was approximate.
          </p>
          <Button variant="outline" size="sm" className="mt-2" onClick={onUseApproximate}>
            Use approximate location
          </Button>
        </section>
      )}
      <DialogFooter>
        <Button variant="outline" onClick={onClose}>
          Close
        </Button>
        <Button onClick={onTryAgain}>Try again</Button>
      </DialogFooter>
    </>
  )
}

/**
 * The skeleton and the code share this size, so the text beside them doesn't move when the code
 * arrives.
 */
const CODE_SIZE = 128

function PhoneWay({ direction, onDone }: { direction: PunchDirection; onDone(): void }) {
  // The url is missing until the service has answered. An expired code isn't renewed while this
  // stays mounted with the same direction, which is why the text asks to close and try again.
  const { url, status } = useHandoff(direction, onDone)
  return (
    <section data-tour="loc-handoff" className="flex flex-wrap gap-4 rounded-lg border border-line p-4">
      {url ? (
        <QrCode text={url} size={CODE_SIZE} />
      ) : (
        <Skeleton style={{ width: CODE_SIZE, height: CODE_SIZE }} />
      )}
      <div className="min-w-0 grow basis-48">
        <h3 className="font-medium text-sm">Fastest: use your phone</h3>
        <p className="mt-1 text-compact text-muted">
          Scan this with your phone's camera. It opens VexoKX, takes your phone's exact location and does it
          there: {DIRECTION_WORDS[direction].verb}.
        </p>
        <p role="status" className="mt-3 text-compact">
          {status === 'done' && <span className="text-good">Done on your phone.</span>}
          {status === 'expired' && (
            <span className="text-warn">The code expired. Close and try again for a new one.</span>
          )}
          {status === 'waiting' && (
            <span className="flex items-center gap-2 text-muted">
              <Spinner />
              Waiting for your phone…
            </span>
          )}
        </p>
      </div>
    </section>
  )
}
