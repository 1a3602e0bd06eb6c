import {
  divIcon,
  gridLayer,
  latLng,
  latLngBounds,
  type Map,
  map as createMap,
  marker,
  point,
  polyline,
  tileLayer,
} from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { settings } from '@/store/settings'

export interface Spot {
  lat: number
  lng: number
  /** Stands beside the marker. */
  label: string
  title: string
}

const closest = 13
const pin = divIcon({ className: 'map-pin', iconSize: [28, 34], iconAnchor: [14, 34] })

function addMarker(map: Map, spot: Spot, direction: 'top' | 'bottom') {
  const { title } = spot
  const added = marker(spot, { icon: pin, title, alt: title, keyboard: false }).addTo(map)
  if (!spot.label) return
  // A text alone would be taken for markup.
  const label = document.createElement('span')
  label.textContent = spot.label
  added.bindTooltip(label, { permanent: true, direction, offset: direction === 'top' ? [0, -36] : [0, 4] })
}

/** Draws the user in the middle and the place, joined by a line; either may be missing. */
export function drawMap(element: HTMLElement, user: Spot | undefined, place: Spot | undefined) {
  const map = createMap(element, { zoomControl: false, attributionControl: false })
  const ground = settings.mapTiles ? tileLayer(settings.mapTiles) : gridLayer({ tileSize: 64 })
  ground.addTo(map)

  const centre = user ?? place
  if (!centre) return map
  map.setView(centre, closest)
  if (user && place) {
    // So far out that the place shows too while the user stays in the middle.
    const opposite = latLng(2 * user.lat - place.lat, 2 * user.lng - place.lng)
    const needed = map.getBoundsZoom(latLngBounds([place, opposite]), false, point(120, 240))
    map.setZoom(Math.min(closest, needed), { animate: false })
    polyline([user, place], { color: '#ff0004', weight: 5 }).addTo(map)
  }
  // The labels turn away from each other.
  const placeIsSouth = user && place && place.lat < user.lat
  if (user) addMarker(map, user, place && !placeIsSouth ? 'bottom' : 'top')
  if (place) addMarker(map, place, placeIsSouth ? 'bottom' : 'top')
  return map
}
