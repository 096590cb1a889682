using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace online;

/// <summary>
/// Keeps documents in one file, each whole or not at all, also when the power goes. A file that cannot be read any more is
/// put aside, never overwritten: the request that meets it fails by an <see cref="InvalidDataException"/>, the next one
/// begins a new file.
/// </summary>
internal sealed class DocumentStore(string path, Log log)
{
    // A save holds much JSON as text: with the usual six characters for each quotation mark it would be twice as long.
    private static readonly JsonSerializerOptions s_compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    // Closed after each request, the store is one file that she can copy or move at any time. Another program that holds it
    // is waited for three seconds: whoever asks gives up after five.
    private readonly string _connection =
        new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 3 }.ToString();
    private readonly Lock _access = new();

    // A first save that found no room leaves an empty file behind.
    private bool IsBegun => new FileInfo(path) is { Exists: true, Length: > 0 };

    /// <summary>The documents that are asked for, as JSON, the oldest first.</summary>
    public IReadOnlyList<string> Find(DocumentRequest asked) =>
        IsBegun ? Use(file => FindRows(file, asked).Select(static row => row.Json).ToList()) : [];

    /// <summary>Returns the number of the new document.</summary>
    public long Insert(DocumentRequest asked)
    {
        string document = asked.Document?.ToJsonString(s_compact) ?? throw new FormatException("There is no document to insert.");
        return Use(file =>
        {
            using SqliteCommand insert = Command(file,
                "INSERT INTO documents (database, collection, document) VALUES ($0, $1, $2) RETURNING id",
                asked.Database, asked.Collection, document);
            return (long)insert.ExecuteScalar()!;
        });
    }

    /// <summary>Changes the first document that is asked for. False when there is none.</summary>
    public bool Update(DocumentRequest asked) => IsBegun && Use(file =>
    {
        if (FindRows(file, asked).FirstOrDefault() is not { } row) return false;

        DocumentPaths.Set(row.Document, asked.Changes, asked.Filter);
        using SqliteCommand update = Command(
            file, "UPDATE documents SET document = $0 WHERE id = $1", row.Document.ToJsonString(s_compact), row.Id);
        return update.ExecuteNonQuery() == 1;
    });

    /// <summary>Throws away the first document that is asked for. False when there is none.</summary>
    public bool Delete(DocumentRequest asked) => IsBegun && Use(file =>
    {
        if (FindRows(file, asked).FirstOrDefault() is not { } row) return false;

        using SqliteCommand delete = Command(file, "DELETE FROM documents WHERE id = $0", row.Id);
        return delete.ExecuteNonQuery() == 1;
    });

    private T Use<T>(Func<SqliteConnection, T> work)
    {
        lock (_access)
        {
            try
            {
                using var file = new SqliteConnection(_connection);
                file.Open();
                Prepare(file);
                return work(file);
            }
            catch (Exception error)
                when (error is JsonException or SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB })
            {
                SetAside(error.Message);
                throw new InvalidDataException(error.Message, error);
            }
        }
    }

    // A rollback journal and not a write-ahead log, since that would be a second file with part of her saves in it.
    // EXTRA also waits until the end of the journal has reached the disk: with less, the power could take back a save that
    // she was told of. Only with fullfsync does a Mac empty the cache of the disk itself.
    private static void Prepare(SqliteConnection file)
    {
        using SqliteCommand prepare = Command(file, """
            PRAGMA journal_mode = DELETE;
            PRAGMA synchronous = EXTRA;
            PRAGMA fullfsync = ON;
            """);
        prepare.ExecuteNonQuery();

        // On its own: what fails behind a command that answers something, as the first one does, is never heard of.
        using SqliteCommand create = Command(file,
            "CREATE TABLE IF NOT EXISTS documents "
            + "(id INTEGER PRIMARY KEY, database TEXT NOT NULL, collection TEXT NOT NULL, document TEXT NOT NULL)");
        create.ExecuteNonQuery();
    }

    private void SetAside(string reason)
    {
        string other = FreePath();
        string journal = path + "-journal";
        if (File.Exists(journal)) File.Move(journal, other + "-journal"); // whoever repairs the file needs both
        File.Move(path, other);
        log.Warning($"{path} is damaged and kept as {other}. New saves go into a new file. {reason}");
    }

    private string FreePath()
    {
        string other = Path.ChangeExtension(path, ".damaged.db");
        for (int copy = 2; File.Exists(other); copy++) other = Path.ChangeExtension(path, $".damaged {copy}.db");
        return other;
    }

    private static IEnumerable<Row> FindRows(SqliteConnection file, DocumentRequest asked)
    {
        using SqliteCommand select = Command(file, "SELECT id, document FROM documents WHERE database = $0 AND collection = $1 ORDER BY id",
            asked.Database, asked.Collection);
        using SqliteDataReader rows = select.ExecuteReader();
        while (rows.Read())
        {
            string json = rows.GetString(1);
            JsonObject document = JsonNode.Parse(json) as JsonObject ?? throw new JsonException("A document holds no names and values.");
            if (DocumentPaths.Matches(document, asked.Filter)) yield return new Row(rows.GetInt64(0), json, document);
        }
    }

    /// <summary>The text names the values $0, $1 and so on.</summary>
    private static SqliteCommand Command(SqliteConnection file, string sql, params ReadOnlySpan<object> values)
    {
        SqliteCommand command = file.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i}", values[i]);
        return command;
    }

    private sealed record Row(long Id, string Json, JsonObject Document);
}
