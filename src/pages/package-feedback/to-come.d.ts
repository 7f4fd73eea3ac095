interface PageRoutesToCome {
  '/src/pages/package-feedback/feedback-add/feedback-add': true
  '/src/pages/package-feedback/feedback-list/feedback-list': true
  '/src/pages/package-feedback/hotel-complaint/hotel-complaint': true
  '/src/pages/package-feedback/hotel-reporting/hotel-reporting': true
  '/src/pages/package-feedback/leave-word-list/leave-word-list': true
}
