/*
 * Puts GeoJSON shapes on a MapLibre map and styles them in theme colours. drawShapes can be called
 * again at any time after the style is ready: it fills the sources first, then adds the layers
 * that aren't there yet.
 */
import type { GeoJSONSource, LayerSpecification, Map as MapView } from 'maplibre-gl'
import type { PinKind } from './group-points'
import type { mapShapes } from './map-shapes'
import { themeColor } from './map-style'

/** The ring of a pin. */
export const PIN_COLORS: Record<PinKind, string> = {
  home: '--c1',
  office: '--c7',
  away: '--st-warn',
  unset: '--st-neutral',
}

/** Writes the shapes into the map; a style that has just loaded gets their layers too. */
export function drawShapes(map: MapView, shapes: ReturnType<typeof mapShapes>) {
  for (const [name, data] of Object.entries(shapes)) {
    // Adding a source under a name already in use is an error, so an existing one only gets new
    // data.
    const source = map.getSource<GeoJSONSource>(name)
    if (source) source.setData(data)
    else map.addSource(name, { type: 'geojson', data })
  }
  // Layers need their sources to exist, hence the second loop. Those already on the map keep the
  // colours they were added with.
  for (const layer of layers()) if (!map.getLayer(layer.id)) map.addLayer(layer)
}

/** Later ones lie on top. */
function layers(): LayerSpecification[] {
  const office = themeColor(PIN_COLORS.office)
  const away = themeColor(PIN_COLORS.away)
  // The last entry is the fallback, so any kind but home and office, unset included, takes the
  // away colour.
  const byKind: ['match', ['get', 'kind'], 'home', string, 'office', string, string] = [
    'match',
    ['get', 'kind'],
    'home',
    themeColor(PIN_COLORS.home),
    'office',
    office,
    away,
  ]
  // Dash lengths count in line widths: [1.5, 2] at width 2 draws 3 pixels and skips 4.
  return [
    {
      id: 'offices-fill',
      source: 'offices',
      type: 'fill',
      paint: { 'fill-color': office, 'fill-opacity': 0.08 },
    },
    {
      id: 'offices-line',
      source: 'offices',
      type: 'line',
      paint: { 'line-color': office, 'line-width': 1.2, 'line-opacity': 0.55, 'line-dasharray': [2, 2] },
    },
    { id: 'acc-fill', source: 'acc', type: 'fill', paint: { 'fill-color': byKind, 'fill-opacity': 0.14 } },
    {
      id: 'acc-line',
      source: 'acc',
      type: 'line',
      paint: { 'line-color': byKind, 'line-width': 1, 'line-opacity': 0.6 },
    },
    {
      id: 'line',
      source: 'line',
      type: 'line',
      layout: { 'line-cap': 'round' },
      paint: {
        'line-color': themeColor('--ink'),
        'line-width': 2,
        'line-opacity': 0.55,
        'line-dasharray': [1.5, 2],
      },
    },
  ]
}
