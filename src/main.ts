import './styles/theme.css'
import './styles/base.css'
import { createApp } from 'vue'
import App from './App.vue'
import { openFirstPage, startServices } from './start-up'

const app = createApp(App)
app.mount('#app')
openFirstPage()
void startServices(app)
