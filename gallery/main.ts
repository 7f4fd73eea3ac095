/*
 * Mounts the gallery as a Vue application of its own, under the shared stylesheets.
 */
import '@/styles/theme.css'
import '@/styles/base.css'
import { createApp } from 'vue'
import Gallery from './gallery.vue'

createApp(Gallery).mount('#app')
