// Built-ins that the Markdown renderer calls and that web views from Chrome 64 on may lack. Our own code is checked against the
// built-ins of 2018. Inside the phone packages, only this renderer needs newer ones.
import 'core-js/modules/es.array.at'
import 'core-js/modules/es.array.flat'
import 'core-js/modules/es.object.has-own'
import 'core-js/modules/es.string.match-all'
import 'core-js/modules/es.string.replace-all'
import 'core-js/modules/es.string.trim-start'
