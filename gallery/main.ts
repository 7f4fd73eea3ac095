import '@/styles/theme.css'
import '@/styles/base.css'
import { createApp } from 'vue'
import { loadAllTexts } from '@/locales'
import Gallery from './gallery.vue'

await loadAllTexts()
createApp(Gallery).mount('#app')
