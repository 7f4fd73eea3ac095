interface PageRoutesToCome {
  '/src/pages/package-hotel/hotel-map/hotel-map': true
  '/src/pages/package-hotel/hotel-traffic/hotel-traffic': true
}
