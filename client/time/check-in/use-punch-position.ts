/*
 * Prepares the location when a punch screen opens, then takes one fix per punch and decides
 * whether it is near enough to use. take hands back the fix, or undefined after storing the reason
 * in trouble, from which canUseRough tells if a second take with rough set could pass. The caller
 * must end the trouble itself, since a new take does not clear it.
 */
import { useEffect, useState } from 'react'
import type { PunchDirection } from '../../../model/time/punch'
import { EXACT_FIX, mayBeApproximate } from '../../../model/time/punch-position'
import type { LocationFix } from '../../../model/time/where'
import { type LocationFailure, locateForPunch, locationPermission, warmUpFix } from '../../core/location-fix'
import { useTime } from '../use-time-boot'
import type { LocationTrouble } from './location-trouble-dialog'

/** Takes the position that goes with a punch, and knows what is wrong when there is none that will do. */
export function usePunchPosition() {
  const { locationOn, approxOk } = useTime().boot.settings
  /** metres while locating; 0 until something is known */
  const [acc, setAcc] = useState<number>()
  const [trouble, setTrouble] = useState<LocationTrouble>()
  // Starts as granted so that willAsk stays false until the check has answered, and throughout
  // when location is off.
  const [permission, setPermission] = useState<string>('granted')

  useEffect(() => {
    if (!locationOn) return
    warmUpFix()
    void locationPermission().then(setPermission)
  }, [locationOn])

  const mayBeRough = (direction: PunchDirection, metres: number) =>
    mayBeApproximate(direction, { acc: metres, approxOk })

  /** Nothing when there is trouble. */
  async function take(direction: PunchDirection, { rough = false } = {}): Promise<LocationFix | undefined> {
    setAcc(0)
    try {
      const fix = await locateForPunch(setAcc)
      if (fix.acc <= EXACT_FIX) return fix
      // A rough fix needs both the caller's consent and the rule for this direction; it leaves
      // marked approx, so it can be told from an exact one.
      if (rough && mayBeRough(direction, fix.acc)) return { ...fix, approx: true }
      setTrouble({ dir: direction, why: 'rough', acc: fix.acc })
    } catch (failure) {
      setTrouble({ dir: direction, why: failure as LocationFailure })
    } finally {
      // Runs after the early returns too, so acc never stays at a number once locating has ended.
      setAcc(undefined)
      setPermission('granted')
    }
    return undefined
  }

  return {
    acc,
    take,
    trouble,
    endTrouble: () => setTrouble(undefined),
    canUseRough: trouble?.why === 'rough' && mayBeRough(trouble.dir, trouble.acc ?? Number.POSITIVE_INFINITY),
    willAsk: permission === 'prompt',
  }
}
