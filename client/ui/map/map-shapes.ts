/*
 * Turns offices and shown points into GeoJSON collections: circles with radii in metres as
 * polygons, and a line when exactly two points are shown. A source with nothing to draw gets an
 * empty collection.
 */
import type { Feature, FeatureCollection, LineString, Polygon } from 'geojson'
import type { Office } from '../../../model/time/settings'
import type { Spot } from '../../../model/time/where'
import type { MapPoint } from './group-points'

const SEGMENTS = 64
/** a perfect reading still shows */
const SMALLEST_CIRCLE = 3

/** What lies under the pins, by source of the map. */
export function mapShapes(offices: Omit<Office, 'id'>[], shown: MapPoint[]) {
  return {
    offices: collection(offices.map(office => circlePolygon(office, office.radius))),
    acc: collection(shown.map(({ w, kind }) => circlePolygon(w, Math.max(w.acc, SMALLEST_CIRCLE), { kind }))),
    line: collection(shown.length === 2 ? [lineBetween(shown)] : []),
  }
}

function circlePolygon({ lat, lng }: Spot, radius: number, properties = {}): Feature<Polygon> {
  // The 65th point comes back round to the angle of the first, since a GeoJSON ring ends where it
  // begins.
  const ring = Array.from({ length: SEGMENTS + 1 }, (_, index) => {
    const angle = (index / SEGMENTS) * 2 * Math.PI
    // Degrees of longitude shrink with latitude: 111.32 m is 0.001° at the equator but 0.002° at
    // 60°, where the cosine is 0.5.
    return [
      lng + (radius * Math.cos(angle)) / (111_320 * Math.cos((lat * Math.PI) / 180)),
      lat + (radius * Math.sin(angle)) / 110_540,
    ]
  })
  return { type: 'Feature', properties, geometry: { type: 'Polygon', coordinates: [ring] } }
}

const lineBetween = (points: MapPoint[]): Feature<LineString> => ({
  type: 'Feature',
  properties: {},
  geometry: { type: 'LineString', coordinates: points.map(({ w }) => [w.lng, w.lat]) },
})

const collection = (features: Feature[]): FeatureCollection => ({ type: 'FeatureCollection', features })
