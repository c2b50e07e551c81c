package app.corvane.mobile;

import android.os.Bundle;
import android.view.KeyEvent;
import android.view.View;
import android.view.ViewGroup;
import androidx.activity.OnBackPressedCallback;
import androidx.core.view.WindowCompat;
import androidx.core.view.WindowInsetsCompat;
import androidx.core.view.WindowInsetsControllerCompat;
import com.getcapacitor.BridgeActivity;
import com.getcapacitor.BridgeWebChromeClient;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        super.onCreate(savedInstanceState);
        if (bridge != null) bridge.getWebView().setWebChromeClient(new FullScreenClient());
    }

    /** The web view would give hardware keys the numbers of a desktop's keyboard, and some none at all. */
    @Override
    public boolean dispatchKeyEvent(KeyEvent event) {
        boolean pressed = event.getAction() == KeyEvent.ACTION_DOWN && event.getRepeatCount() == 0;
        if (bridge != null && pressed && event.getUnicodeChar() == 0) {
            bridge.triggerWindowJSEvent("hardwarekey", "{ \"keyCode\": " + event.getKeyCode() + " }");
        }
        return super.dispatchKeyEvent(event);
    }

    /** Capacitor's own client refuses to show a video over the whole screen. */
    private class FullScreenClient extends BridgeWebChromeClient {

        private View video;
        private CustomViewCallback shown;

        /** Comes before the app's own, as it was added later. */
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

        /** The web view calls it once more when it hears that the video is hidden. */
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
