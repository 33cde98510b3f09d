import type { StyleSpecification } from 'maplibre-gl'
import { AREAS } from '../../../model/time/areas'
import { useShownTheme } from '../shown-theme'

export const useIsDark = () => useShownTheme() === 'dark'

/** The tile service's drawing of streets. */
export const mapStyleUrl = (tiles: string, isDark: boolean) =>
  `${tiles}/styles/${isDark ? 'dark' : 'positron'}`

/** A plain ground with the names of areas, for where no tile service answers. */
export const plainStyle = (): StyleSpecification => ({
  version: 8,
  sources: {
    areas: {
      type: 'geojson',
      data: {
        type: 'FeatureCollection',
        features: AREAS.map(({ label, lat, lng }) => ({
          type: 'Feature',
          properties: { label },
          geometry: { type: 'Point', coordinates: [lng, lat] },
        })),
      },
    },
  },
  layers: [
    { id: 'ground', type: 'background', paint: { 'background-color': themeColor('--surface') } },
    {
      id: 'areas',
      source: 'areas',
      type: 'symbol',
      layout: { 'text-field': ['get', 'label'], 'text-size': 12, 'text-font': ['Inter Variable'] },
      paint: { 'text-color': themeColor('--ink-3') },
    },
  ],
})

/** A colour of the theme as it is now; the map's own layers know no variables. */
export const themeColor = (name: string) =>
  getComputedStyle(document.documentElement).getPropertyValue(name).trim() || '#7238da'
