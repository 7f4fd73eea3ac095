import { createApp, h } from 'vue'
import { Button } from 'vant'

/** What the app's start is measured against: Vue and one widget. */
createApp({ render: () => h(Button, { id: 'usable' }, () => '登录') }).mount('#app')
