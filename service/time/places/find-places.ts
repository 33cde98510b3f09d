/*
 * Searches places by text, through a geocoder if one is configured and otherwise among the
 * built-in areas. A geocoder that fails gives an empty list just like one that finds nothing, so
 * both lead to the area search. Only that search gets the text in Latin letters; the geocoder gets
 * it as typed.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { AREAS, searchAreas } from '../../../model/time/areas'
import type { PlaceResult } from '../../../model/time/places'
import type { Spot } from '../../../model/time/where'
import { report } from '../../kernel/log'
import { soundsOf } from '../../kernel/store/heard'
import { wordsIn } from '../../kernel/store/letters'

/**
 * Milliseconds until the request is aborted and the areas are searched instead.
 */
const PATIENCE = 4000

/** Addresses from the geocoder the operator chose; the areas we know where there is none, or it finds nothing. */
export async function findPlaces(geocoder: string | undefined, text: string, near: Spot | null) {
  const addresses = geocoder ? await askGeocoder(geocoder, text, near) : []
  return addresses.length ? addresses : searchAreas(inLatinLetters(text), near)
}

/** As the areas are written: টঙ্গী sounds like Tongi. */
const inLatinLetters = (text: string) =>
  latinDigits(text).replaceAll(/[\u0980-\u09ff\u200c\u200d]+/g, typed => {
    // Digits are Latin by now, so a run holds letters and signs, and spaces end it: each word is
    // matched by itself.
    const sounds = soundsOf(wordsIn(typed)[0] ?? '')?.sounds ?? ''
    // A single sound would be the beginning of too many areas.
    if (sounds.length < 2) return typed
    const known = AREAS.flatMap(({ words }) => words)
    const heard = known.map(word => soundsOf(word)?.sounds ?? '')
    const exact = heard.indexOf(sounds)
    // An equal sound wins over one that merely begins alike, wherever they stand in the list. If
    // neither is found the index is -1, which gives undefined, and the typed word stays.
    return known[exact < 0 ? heard.findIndex(one => one.startsWith(sounds)) : exact] ?? typed
  })

async function askGeocoder(geocoder: string, text: string, near: Spot | null): Promise<PlaceResult[]> {
  const query = new URLSearchParams({
    q: text,
    limit: '8',
    ...(near && { lat: String(near.lat), lon: String(near.lng) }),
  })
  try {
    const answer = await fetch(`${geocoder}/api?${query}`, { signal: AbortSignal.timeout(PATIENCE) })
    return ((await answer.json()) as GeocoderAnswer).features.map(placeOf)
  } catch (error) {
    // Timeouts, unreadable JSON and answers without features all end here.
    report('Searching an address', error)
    return []
  }
}

interface GeocoderAnswer {
  features: {
    geometry: { coordinates: [lng: number, lat: number] }
    properties: Partial<Record<'name' | 'street' | 'housenumber' | 'district' | 'city' | 'country', string>>
  }[]
}

function placeOf({ geometry, properties }: GeocoderAnswer['features'][number]): PlaceResult {
  const { name, street, housenumber, district, city, country } = properties
  // Longitude comes first in GeoJSON coordinates.
  const [lng, lat] = geometry.coordinates
  const address = [housenumber, street].filter(Boolean).join(' ')
  const parts = [name, address, district, city, country].filter(part => typeof part === 'string' && part)
  // The Set drops repeated parts: name "Dhaka", city "Dhaka" and country "Bangladesh" give the
  // label "Dhaka" with "Bangladesh" below it.
  const [label = '', ...sub] = new Set(parts as string[])
  return { label, sub: sub.join(', '), lat, lng }
}
