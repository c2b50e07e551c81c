package app.corvane.mobile;

import android.app.AlertDialog;
import android.content.Intent;
import android.content.pm.PackageInfo;
import android.os.Bundle;
import android.view.KeyEvent;
import android.view.View;
import android.view.ViewGroup;
import android.webkit.WebSettings;
import android.webkit.WebView;
import androidx.activity.OnBackPressedCallback;
import androidx.core.view.ViewCompat;
import androidx.core.view.WindowCompat;
import androidx.core.view.WindowInsetsCompat;
import androidx.core.view.WindowInsetsControllerCompat;
import com.getcapacitor.BridgeActivity;
import com.getcapacitor.BridgeWebChromeClient;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        Intent intent = getIntent();
        boolean isFromHistory = (intent.getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        // A restored activity gets an earlier intent again. The push plugin would take this extra for another tap on the notification.
        if (savedInstanceState != null || isFromHistory) intent.removeExtra("google.message_id");
        registerPlugin(HttpOnce.class);
        super.onCreate(savedInstanceState);
        if (bridge == null) return;
        bridge.getWebView().setWebChromeClient(new FullScreenClient());
        // Capacitor's listener reads the version as a number, which would end the app at every start.
        if (hasUnnumberedWebView()) ViewCompat.setOnApplyWindowInsetsListener(getWindow().getDecorView(), null);
    }

    /** Returns true if the version of the web view doesn't begin with a number, such as "Developer Build" on some terminals. */
    private static boolean hasUnnumberedWebView() {
        PackageInfo webView = WebView.getCurrentWebViewPackage();
        return webView != null && webView.versionName != null && !webView.versionName.matches("\\d{1,9}(\\..*)?");
    }

    /**
     * Creates the bridge, which shows the splash screen and loads the page. A web view below version 64 can't read the page's scripts:
     * then the user only sees a message, which the splash screen would cover.
     */
    @Override
    protected void load() {
        // The user agent names the version of Chrome. The package of the web view may have its maker's own numbers.
        boolean isTooOld = WebSettings.getDefaultUserAgent(this).matches(".* Chrome/([1-5]?\\d|6[0-3])\\..*");
        if (isTooOld) new AlertDialog.Builder(this).setMessage(R.string.web_view_too_old).setCancelable(false).show();
        else super.load();
    }

    /** Passes hardware keys to the page with Android's own key codes. The web view would translate them, and leave out some. */
    @Override
    public boolean dispatchKeyEvent(KeyEvent event) {
        boolean pressed = event.getAction() == KeyEvent.ACTION_DOWN && event.getRepeatCount() == 0;
        if (bridge != null && pressed && event.getUnicodeChar() == 0) {
            bridge.triggerWindowJSEvent("hardwarekey", "{ \"keyCode\": " + event.getKeyCode() + " }");
        }
        return super.dispatchKeyEvent(event);
    }

    /** Shows videos over the whole screen, which Capacitor's own client refuses. */
    private class FullScreenClient extends BridgeWebChromeClient {

        private View video;
        private CustomViewCallback shown;

        /** Closes the video. Runs before the app's own handler of the back key, because it is added later. */
        private final OnBackPressedCallback backKey = new OnBackPressedCallback(true) {
            @Override
            public void handleOnBackPressed() {
                onHideCustomView();
            }
        };

        FullScreenClient() {
            super(MainActivity.this.bridge);
        }

        @Override
        public void onShowCustomView(View view, CustomViewCallback callback) {
            video = view;
            shown = callback;
            ViewGroup window = (ViewGroup) getWindow().getDecorView();
            window.addView(view, ViewGroup.LayoutParams.MATCH_PARENT, ViewGroup.LayoutParams.MATCH_PARENT);
            systemBars().hide(WindowInsetsCompat.Type.systemBars());
            getOnBackPressedDispatcher().addCallback(backKey);
        }

        /** Hides the video. The web view then calls this method once more, which has no effect. */
        @Override
        public void onHideCustomView() {
            if (video == null) return;
            ((ViewGroup) video.getParent()).removeView(video);
            video = null;
            backKey.remove();
            systemBars().show(WindowInsetsCompat.Type.systemBars());
            shown.onCustomViewHidden();
        }

        private WindowInsetsControllerCompat systemBars() {
            return WindowCompat.getInsetsController(getWindow(), getWindow().getDecorView());
        }
    }
}
