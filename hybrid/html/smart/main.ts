/*
 * Loads the shared styles, then mounts the Vue app on `#app`.
 */
import '@/styles/theme.css'
import '@/styles/base.css'
import { createApp } from 'vue'
import SmartApp from './smart-app.vue'

createApp(SmartApp).mount('#app')
