interface PageRoutesToCome {
  '/src/pages/package-personal/personal-order-list/personal-order-list/personal-order-list': true
}
