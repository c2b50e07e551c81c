import './base.css'
import './parts.css'
import './kit.css'
import 'virtual:uno.css'
