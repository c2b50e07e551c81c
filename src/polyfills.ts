// For web views from Chrome 64 on. Our own code is checked against the built-ins of 2018; what stands here is
// called by packages (the Markdown renderer). A newer built-in that a package needs is added by name.
import 'core-js/modules/es.array.at'
import 'core-js/modules/es.array.flat'
import 'core-js/modules/es.object.has-own'
import 'core-js/modules/es.string.match-all'
import 'core-js/modules/es.string.replace-all'
import 'core-js/modules/es.string.trim-end'
import 'core-js/modules/es.string.trim-start'
