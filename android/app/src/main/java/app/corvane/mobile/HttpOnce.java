package app.corvane.mobile;

import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.plugin.util.CapacitorHttpUrlConnection;
import com.getcapacitor.plugin.util.HttpRequestHandler;
import java.io.IOException;
import java.io.OutputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.nio.charset.StandardCharsets;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import javax.net.ssl.HttpsURLConnection;
import org.json.JSONException;

/**
 * Sends a change to the server, and never repeats it. With CapacitorHttp, Android keeps a copy of the body. If the connection breaks, as
 * in a change from Wi-Fi to mobile data, Android sends the copy by itself, and the server stores a new record twice.
 */
@CapacitorPlugin(name = "HttpOnce")
public class HttpOnce extends Plugin {

    private final ExecutorService executor = Executors.newCachedThreadPool();

    /** Takes the options of `CapacitorHttp.request`, with a text as `data` or none, and resolves or rejects in the same way. */
    @PluginMethod
    public void request(PluginCall call) {
        executor.submit(() -> {
            try {
                call.resolve(send(call));
            } catch (Exception e) {
                call.reject(e.getLocalizedMessage(), e.getClass().getSimpleName(), e);
            }
        });
    }

    private static JSObject send(PluginCall call) throws IOException, JSONException {
        byte[] body = call.getString("data", "").getBytes(StandardCharsets.UTF_8);
        CapacitorHttpUrlConnection connection = new HttpRequestHandler.HttpURLConnectionBuilder()
            .setUrl(new URL(call.getString("url")))
            .setMethod(call.getString("method"))
            .setHeaders(call.getObject("headers"))
            .setConnectTimeout(call.getInt("connectTimeout"))
            .setReadTimeout(call.getInt("readTimeout"))
            .setDisableRedirects(call.getBoolean("disableRedirects"))
            .openConnection()
            .build();
        useNewConnection(connection.getHttpConnection());
        connection.setDoOutput(true);
        // With a fixed length Android passes the body on without a copy.
        connection.getHttpConnection().setFixedLengthStreamingMode(body.length);
        try (OutputStream stream = connection.getHttpConnection().getOutputStream()) {
            stream.write(body);
        }
        HttpRequestHandler.ResponseType type = HttpRequestHandler.ResponseType.parse(call.getString("responseType"));
        JSObject response = HttpRequestHandler.buildResponse(connection, type);
        connection.disconnect();
        return response;
    }

    /**
     * Gives the change a connection of its own. After a dead zone, the server has forgotten the connections that Android has kept open,
     * and the change would fail on each of them once. Android shares connections only among requests with the same verifier object, so
     * a new object that calls the usual verifier is enough. "Connection: close" keeps the new connection out of Android's pool, where it
     * would take the place of a connection that loads can use again.
     */
    private static void useNewConnection(HttpURLConnection connection) {
        connection.setRequestProperty("Connection", "close");
        if (connection instanceof HttpsURLConnection) {
            HttpsURLConnection https = (HttpsURLConnection) connection;
            https.setHostnameVerifier(https.getHostnameVerifier()::verify);
        }
    }
}
