import type { AppGate } from '../../model/operator/methods'
import { GATE_PLATFORM_NAMES } from '../../model/operator/methods'
import { webBuild } from '../kernel/client-files'
import type { OuterCall } from '../kernel/outer-call'
import { refusedBuilds } from '../kernel/refused-builds'
import { gateOf, isReleaseDamaged, movesOldPages } from '../kernel/releases'

/** The built service is one folder with the built client beside it. */
const BUILT_CLIENT = new URL('../client', import.meta.url).pathname

/** Which builds of the apps may call, and which were told to update. */
export function appGate({ office, now }: OuterCall): AppGate {
  const { settings } = office
  const platforms = GATE_PLATFORM_NAMES.map(platform => gateOf(settings, platform))
  return {
    platforms,
    web: {
      build: webBuild(BUILT_CLIENT),
      env: settings.webGate ? 'on' : 'off',
      ops: movesOldPages(settings),
    },
    warnings: GATE_PLATFORM_NAMES.filter(platform => isReleaseDamaged(settings.data, platform)).map(
      platform => `${platform}.json can’t be read, so no build of that app is required.`,
    ),
    refused: refusedBuilds(office, now),
  }
}
