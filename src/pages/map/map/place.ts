import { asNumber, asText, fields, readJson } from '@/common/text'
import { buildAddress } from '@/runtime/address'
import { settings } from '@/store/settings'

/** A place as goods items keep it; the position is gcj02. */
export interface Place {
  lat: number
  lng: number
  title: string
  addres: string
}

const asPlace = fields({ lat: asNumber, lng: asNumber, title: asText, addres: asText })

/** Reads a place from its JSON text; nothing when the text names no position. */
export function readPlace(mapData: string | undefined): Place | undefined {
  const { lat = NaN, lng = NaN, title = '', addres = '' } = readJson(mapData, asPlace, {})
  return Math.abs(lat) <= 90 && Math.abs(lng) <= 180 ? { lat, lng, title, addres } : undefined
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
