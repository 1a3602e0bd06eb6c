import { buildAddress } from '@/runtime/address'
import { settings } from '@/store/settings'

/** A place as goods items keep it; the position is gcj02. */
export interface Place {
  lat: number
  lng: number
  title: string
  addres: string
}

/** Reads a place from its JSON text; nothing when the text names no position. */
export function readPlace(mapData: string | undefined): Place | undefined {
  try {
    const { lat, lng, title = '', addres = '' } = JSON.parse(mapData ?? '')
    const place = { lat: parseFloat(lat), lng: parseFloat(lng), title, addres }
    return Math.abs(place.lat) <= 90 && Math.abs(place.lng) <= 180 ? place : undefined
  } catch {
    return undefined
  }
}

/** The web address that opens the place in the map application. */
export function mapApplicationLink({ lat, lng, title }: Place) {
  return buildAddress(settings.mapApplication, {
    position: `${lng},${lat}`,
    name: title,
    coordinate: 'gaode',
    callnative: 1,
  })
}
