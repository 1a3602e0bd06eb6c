import {
  map as createMap,
  divIcon,
  gridLayer,
  latLng,
  latLngBounds,
  layerGroup,
  type LayerGroup,
  marker,
  point,
  polyline,
  tileLayer,
} from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { settings } from '@/store/settings'

interface Spot {
  lat: number
  lng: number
  /** Stands beside the marker. */
  label: string
  title: string
}

const closest = 13
const pin = divIcon({ className: 'map-pin', iconSize: [28, 34], iconAnchor: [14, 34] })

function addMarker(spots: LayerGroup, spot: Spot, direction: 'top' | 'bottom') {
  const { title } = spot
  const added = marker(spot, { icon: pin, title, alt: title, keyboard: false }).addTo(spots)
  if (!spot.label) return
  // A text alone would be taken for markup.
  const label = document.createElement('span')
  label.textContent = spot.label
  added.bindTooltip(label, { permanent: true, direction, offset: direction === 'top' ? [0, -36] : [0, 4] })
}

/** How long the map goes on with a zoom that has begun. */
const zoomTime = 500

export function openMap(element: HTMLElement) {
  const map = createMap(element, { zoomControl: false, attributionControl: false, fadeAnimation: false })
  const ground = settings.mapTiles ? tileLayer(settings.mapTiles) : gridLayer({ tileSize: 64 })
  ground.addTo(map)
  const spots = layerGroup().addTo(map)

  /** Shows the user in the middle and the place, joined by a line; either may be missing. */
  function show(user: Spot | undefined, place: Spot | undefined) {
    const centre = user ?? place
    if (!centre) return
    spots.clearLayers()
    map.setView(centre, closest, { animate: false })
    if (user && place) {
      // So far out that the place shows too while the user stays in the middle.
      const opposite = latLng(2 * user.lat - place.lat, 2 * user.lng - place.lng)
      const needed = map.getBoundsZoom(latLngBounds([place, opposite]), false, point(120, 240))
      map.setZoom(Math.min(closest, needed), { animate: false })
      polyline([user, place], { color: '#ff0004', weight: 5 }).addTo(spots)
    }
    // The labels turn away from each other.
    const placeIsSouth = user && place && place.lat < user.lat
    if (user) addMarker(spots, user, place && !placeIsSouth ? 'bottom' : 'top')
    if (place) addMarker(spots, place, placeIsSouth ? 'bottom' : 'top')
  }

  /** A map that is removed during a zoom would fail at its end. */
  const close = () => void setTimeout(() => map.remove(), zoomTime)

  return { show, close }
}
