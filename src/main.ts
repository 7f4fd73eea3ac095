/*
 * Mounts the app, then opens the first page and starts the services without awaiting them.
 */
import './styles/theme.css'
import './styles/base.css'
import { createApp } from 'vue'
import App from './App.vue'
import { keepTime } from './platform/clock'
import { openFirstPage, startServices } from './start-up'

const app = createApp(App)
app.mount('#app')
openFirstPage()
keepTime()
void startServices(app)
