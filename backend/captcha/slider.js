/* Captcha slider: the user passes by dragging it to its right end. Runs in old web views without a build. */
;(function () {
  // The sheet is added on opening and removed on closing. `.captcha-back~#captcha-handle` lets one
  // class on the filled bar animate the handle as well, which works only while the handle follows
  // the bar among the track's children. During a drag that class is off, so the handle keeps up
  // with the finger.
  var style = [
    '#aliyunCaptcha-mask{position:fixed;top:0;right:0;bottom:0;left:0;z-index:3000;background:rgba(34,37,46,.45)}',
    '#aliyunCaptcha-window-popup{position:fixed;top:50%;left:50%;z-index:3001;box-sizing:border-box;width:312px;padding:20px 16px 24px;',
    'transform:translate(-50%,-50%);border-radius:20px;background:#fff;color:#22252e;font-size:15px;line-height:22px;user-select:none;-webkit-user-select:none}',
    '#aliyunCaptcha-window-popup h3{margin:0;font-size:17px;line-height:24px;font-weight:600}',
    '#aliyunCaptcha-window-popup p{margin:4px 0 20px;color:#545968}',
    '#aliyunCaptcha-btn-close{position:absolute;top:10px;right:6px;width:44px;height:44px;border:0;background:none;color:#686d7c;font-size:24px;line-height:44px}',
    '.captcha-track{position:relative;border-radius:24px;background:#f3f3f5;color:#686d7c;text-align:center;overflow:hidden}',
    '.captcha-done{position:absolute;top:0;left:0;height:100%;border-radius:24px;background:#eaf1ff}',
    '.captcha-words{position:relative;padding-left:40px}',
    '#captcha-handle{position:absolute;top:0;left:0;width:56px;border:0;border-radius:24px;background:#005cf3;color:#fff;font-size:20px;',
    'touch-action:none;cursor:grab}',
    '#captcha-handle:active{background:#0049c4}',
    '.captcha-back,.captcha-back~#captcha-handle{transition:left .25s,width .25s}',
    '.captcha-passed #captcha-handle{background:#0b7a4b}.captcha-passed .captcha-done{background:#e5f6ed}.captcha-passed .captcha-words{color:#0b7a4b}',
  ].join('')

  // Assigns properties, not attributes: names have to be those of the DOM object, such as
  // `className` or `textContent`, and `onclick` takes a function.
  function element(tag, fields, parent) {
    var made = document.createElement(tag)
    for (var name in fields) made[name] = fields[name]
    parent.appendChild(made)
    return made
  }

  window.initAliyunCaptcha = function (options) {
    var button = document.querySelector(options.button)
    var height = (options.slideStyle && options.slideStyle.height) || 40
    var parts = []

    // Only the style, the mask and the popup are listed in `parts`; whatever is inside the popup
    // goes with it. A second call finds the list empty and does nothing, so `open` and `destroy`
    // can call it at any time.
    function close() {
      while (parts.length) {
        var part = parts.pop()
        if (part.parentNode) part.parentNode.removeChild(part)
      }
    }

    function open() {
      // Clears an earlier popup first, since the parts have fixed ids and would otherwise exist
      // twice.
      close()
      // The app's root keeps fixed parts inside its column on a wide screen.
      var root = document.querySelector('.app-window') || document.body
      parts.push(element('style', { textContent: style }, document.head))
      parts.push(element('div', { id: 'aliyunCaptcha-mask' }, root))
      var popup = element('div', { id: 'aliyunCaptcha-window-popup' }, root)
      parts.push(popup)
      element('h3', { textContent: '安全验证' }, popup)
      element('p', { textContent: '按住滑块，拖到最右边' }, popup)
      element('button', { id: 'aliyunCaptcha-btn-close', type: 'button', textContent: '×', ariaLabel: '关闭', onclick: close }, popup)
      var track = element('div', { className: 'captcha-track' }, popup)
      track.style.height = track.style.lineHeight = height + 'px'
      slider(track)
    }

    function slider(track) {
      var done = element('div', { className: 'captcha-done' }, track)
      var handle = element('button', { id: 'captcha-handle', type: 'button', textContent: '→' }, track)
      var words = element('div', { className: 'captcha-words', textContent: '向右滑动' }, track)
      // Puts the words before the handle, so that the handle is painted over them as it slides
      // across.
      track.insertBefore(words, handle)
      handle.style.height = handle.style.lineHeight = height + 'px'
      // Null means that no drag is going on, and moves and releases are then ignored. `checking`
      // blocks a new drag while the answer is awaited; `goBack` clears it, but a pass leaves it
      // set, so a passed slider stays where it is.
      var startX = null
      var checking = false

      function room() {
        return track.clientWidth - handle.offsetWidth
      }
      // Keeps the handle inside the track and returns the share of the way covered, from 0 to 1.
      // With a track of 280px and a handle of 56px there are 224px of room: x = 112 gives 0.5 and
      // a bar 168px wide, and x = 300 stops at 224 and gives 1.
      function moveTo(x) {
        var left = Math.max(0, Math.min(x, room()))
        handle.style.left = left + 'px'
        done.style.width = left ? left + handle.offsetWidth + 'px' : '0'
        return left / room()
      }
      function goBack(text) {
        words.textContent = text
        done.className = 'captcha-done captcha-back'
        moveTo(0)
        checking = false
      }

      handle.addEventListener('pointerdown', function (event) {
        if (checking) return
        startX = event.clientX
        done.className = 'captcha-done'
        words.textContent = ''
        // Sends the later pointer events to the handle even when the finger slips off it, so the
        // release isn't missed.
        handle.setPointerCapture(event.pointerId)
      })
      handle.addEventListener('pointermove', function (event) {
        if (startX !== null) moveTo(event.clientX - startX)
      })
      handle.addEventListener('pointercancel', function () {
        startX = null
        goBack('向右滑动')
      })
      handle.addEventListener('pointerup', function (event) {
        if (startX === null) return
        var travel = moveTo(event.clientX - startX)
        startX = null
        // Less than a twentieth of the way, about 11px of 224, counts as a tap and isn't sent for
        // checking.
        if (travel < 0.05) return goBack('向右滑动')
        checking = true
        words.textContent = '验证中'
        var answer = JSON.stringify({ sceneId: options.SceneId, travel: travel })
        // `Promise.resolve` accepts a callback that returns a plain result as well as one that
        // returns a promise.
        Promise.resolve(options.captchaVerifyCallback(answer)).then(
          function (result) {
            // The callback's result decides, not the distance, which only picks the hint: at 0.6
            // the user is asked to drag further, at 1 to try again.
            if (!result || !result.captchaResult) return goBack(travel < 0.98 ? '请拖到最右边' : '验证失败，请重试')
            track.className += ' captcha-passed'
            words.textContent = '验证通过'
            options.onBizResultCallback(result.bizResult)
          },
          function () {
            goBack('验证失败，请重试')
          },
        )
      })
    }

    if (button) button.addEventListener('click', open)
    return {
      destroy: function () {
        if (button) button.removeEventListener('click', open)
        close()
      },
    }
  }
})()
